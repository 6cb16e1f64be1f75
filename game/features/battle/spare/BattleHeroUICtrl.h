#pragma once
// Two small views for pages that scripts add to the battle screen.
#include <functional>

#include "engine/ui/Text.h"
#include "game/core/resources/BaseUICtrl.h"

class StarLayoutHelpter;

// A hero's portrait as a button, with a cool-down, a mark when he is ready, and a mask while he waits or is dead.
class BattleHeroUICtrl : public BaseUICtrl {
public:
    static void Describe(Class<BattleHeroUICtrl>& c);

    void awake();  // its owner calls it once the parts are set
    void SetCD(std::uint32_t seconds);
    bool CanUse() const { return m_bCanUse; }
    void SetCanUse(bool on);
    void RoleDie();
    void onPress();
    void UILeave() override;

    Ref<Node> heroUIRoot, headRoot;
    Ref<Image> icon, ready, deadMask;
    Ref<Text> txtCD;
    Ref<StarLayoutHelpter> gridHelper;
    std::uint32_t actor_id = 0;
    std::function<void(std::uint32_t actor, Ref<BattleHeroUICtrl> pressed)> pressAction;

private:
    bool mIsDead = false, m_bCanUse = true;
};

class battleItemBtnView : public BaseUICtrl {
public:
    static void Describe(Class<battleItemBtnView>& c);
    void FindParts() override { TakePart(itemIcon, "itemIcon"); }
    Ref<Image> itemIcon;
};
