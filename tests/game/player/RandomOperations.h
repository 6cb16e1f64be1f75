#pragma once
// The operations that RandomOperationsTest calls in random order. Each family lists its own in a source beside its
// tests: a name, a method of the authority or a lambda that takes it, and for each argument what draws it.
//
//     const RandomFamily stores({
//         Op("PutInWareHouse", &CNetSys::PutInWareHouse, AnyGuid),
//         Op("ChangeRole", &CNetSys::ChangeRole, Between(-1, 6)),
//     });
//
// A call counts as refused when it answers false, logs "refused…" or shows one of the family's refusal texts.
#include <functional>

#include "engine/base/Random.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"

struct RandomOperation {
    enum Trait {
        CallerSaves = 1,     // it may leave a changed record unqueued
        SavesAtOnce = 2,     // it writes the file itself
        TakesPieces = 4,     // equipment may be gone afterwards
        FalseMayChange = 8,  // a refusal of it need not leave all as it was
    };
    using Call = std::function<bool(CNetSys&)>;
    const char* name;
    std::function<Call()> draw;  // the arguments, which both calls get
    int traits = 0;
    int weight = 1;

    RandomOperation& With(int more) { return traits |= more, *this; }
    RandomOperation& Often(int times) { return weight = times, *this; }
};

template <class Function, class... Draw>
RandomOperation Op(const char* name, Function function, Draw... draws) {
    return {name, [=]() -> RandomOperation::Call {
                return [function, args = std::tuple{draws()...}](CNetSys& net) {
                    const auto call = [&](const auto&... arg) { return std::invoke(function, net, arg...); };
                    if constexpr (std::is_same_v<decltype(std::apply(call, args)), bool>)
                        return std::apply(call, args);
                    else
                        return std::apply(call, args), true;
                };
            }};
}

struct RandomFamily {
    // `check` tests the family's own records after every call.
    explicit RandomFamily(std::vector<RandomOperation> operations, std::vector<int> refusalTexts = {},
                          std::function<void(const CNetSys&)> check = {})
        : operations(std::move(operations)), refusalTexts(std::move(refusalTexts)), check(std::move(check)) {
        All().push_back(this);
    }
    static std::vector<const RandomFamily*>& All() {
        static std::vector<const RandomFamily*> all;
        return all;
    }
    std::vector<RandomOperation> operations;
    std::vector<int> refusalTexts;  // page texts without arguments
    std::function<void(const CNetSys&)> check;
};

// What draws arguments.
inline bool OneIn(int times) { return Random::Range(0, times) == 0; }
inline bool AnyBool() { return OneIn(2); }
template <class T>
auto Always(T value) {
    return [value] { return value; };
}
template <class T = int>
auto Between(int least, int most) {
    return [=] { return T(Random::Range(least, most + 1)); };
}
template <class T>
auto OneOf(List<T> values) {
    return [values] { return PickAny(values); };
}
// The id of a row, and now and then one that no table has.
template <class Row>
std::uint32_t AnyId() {
    if (OneIn(10)) return AnyBool() ? 0 : 987654321;
    const Row& row = *PickAny(GetAllRecord<Row>());
    if constexpr (requires { row.id; })
        return row.id;
    else if constexpr (requires { row.data.id; })
        return row.data.id;
    else
        return row.tab.id;
}
