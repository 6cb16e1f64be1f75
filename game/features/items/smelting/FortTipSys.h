#pragma once
// The window in which the player chooses how many of an offer of the smelter to buy.
#include <optional>

#include "game/core/resources/PageSys.h"
#include "game/player/shop/ItemFortData.h"

class UISmeltFortPanelView;

class FortTipSys : public OverlapPageSys<FortTipSys, UISmeltFortPanelView> {
public:
    using OnBought = std::function<void(std::uint32_t count)>;

    FortTipSys();
    ~FortTipSys() override;
    static void Describe(Class<FortTipSys>& c);
    static void OpenTip(const ItemFortData& offer, const std::string& caption, OnBought onBought);  // not when sold out

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void DrawCost();
    void Buy();

    std::optional<ItemFortData> m_nowItem;
    std::string btnText;
    OnBought OnCallback;
};
