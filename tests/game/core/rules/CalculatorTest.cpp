/*
 * Checks the formulas for hits, defence, resistance and critical damage, with rows at their
 * limits. The calls run while the table is built, and the loop only compares. Whole-number results
 * are turned into floats so that they fit the same column.
 */
#include "game/core/rules/Calculator.h"

#include <gtest/gtest.h>

// Aim is 100 * 50 / (50 + 50) = 50, held between 5 and 99. Defence takes 4000 / (4000 + 4000) =
// 0.5, at least 0.05 and at most the caller's cap; at -4000 the divisor is zero and the least
// share is used. Resistance is capped first and then loses the threshold: 30 - 40 = -10 turns 100
// into 110. Critical damage is 100 * 1.5 * 1.05 = 157.5, with the chance held between 5 and 95.
TEST(Calculator, GivesChancesAndDamage) {
    struct Case {
        const char* what;
        float result, expected;
    } cases[] = {
        {"a sure hit is capped", Calculator::CalAimRate(100, 0), 99},
        {"even chances", Calculator::CalAimRate(50, 50), 50},
        {"a hopeless hit keeps 5", Calculator::CalAimRate(1, 99), 5},
        {"nothing on both sides", Calculator::CalAimRate(0, 0), 5},
        {"negative evasion", Calculator::CalAimRate(10, -20), 99},
        {"4000 defence halves", Calculator::CalDefOrmDef(0, 4000, 0.9f), 0.5f},
        {"no defence keeps 5 %", Calculator::CalDefOrmDef(0, 0, 0.9f), 0.05f},
        {"the caller's cap", Calculator::CalDefOrmDef(0, 4000, 0.3f), 0.3f},
        {"the pole of the ratio", Calculator::CalDefOrmDef(0, -4000, 0.9f), 0.05f},
        {"attack against 4000", float(Calculator::CalAtkDef(100, 4000)), 50},
        {"attack against nothing", float(Calculator::CalAtkDef(100, 0)), 95},
        {"attack against a wall", float(Calculator::CalAtkDef(100, 1e6f)), 10},
        {"a negative attack", float(Calculator::CalAtkDef(-100, 0)), 0},
        {"resistance", float(Calculator::CalDamEleDef(100, 30, 75, 0)), 70},
        {"capped resistance", float(Calculator::CalDamEleDef(100, 90, 75, 0)), 25},
        {"threshold above it", float(Calculator::CalDamEleDef(100, 30, 75, 40)), 110},
        {"2.5 to even", float(Calculator::CalDamEleDef(5, 50, 75, 0)), 2},
        {"3.5 to even", float(Calculator::CalDamEleDef(7, 50, 75, 0)), 4},
        {"damage too large for an int", float(Calculator::CalDamEleDef(1e12f, 0, 75, 0)), float(INT32_MAX)},
        {"least critical chance", Calculator::CalDPSCritDam(100, 0, 50), 157.5f},
        {"critical hits", Calculator::CalDPSCritDam(100, 50, 100), 300},
        {"highest critical chance", Calculator::CalDPSCritDam(100, 120, 0), 195},
    };
    for (const Case& c : cases) EXPECT_FLOAT_EQ(c.result, c.expected) << c.what;
}
