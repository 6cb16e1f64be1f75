#pragma once
// The closed formulas that combat and the attribute pages share. Chances are in percent, reductions are ratios.

class Calculator {
public:
    static float CalAimRate(float aim, float miss);  // 5 to 99
    static float CalLuckRate(float luck, float resist);
    static float CalDefOrmDef(float dam, float def, float maxDef);  // 0.05 to maxDef
    static int CalAtkDef(float atk, float defence);
    // The threshold is taken off after the cap: above the resistance it raises the damage.
    static int CalDamEleDef(float eleDam, float eleDef, float maxDef, float eleDefThr);
    static float CalEleDef(float eleDef, float maxDef, float eleDefThr);
    static float CalDPSCritDam(float dam, float crit, float critDam);
};
