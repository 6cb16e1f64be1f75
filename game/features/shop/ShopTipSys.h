#pragma once
// One good of the shop or the merchant: how many, and buying them with their price or a video.
#include "game/core/resources/PageSys.h"
#include "game/player/shop/ShopCellData.h"
#include "views/uishop/UIShopTipPanel.h"

class ShopTipSys : public OverlapPageSys<ShopTipSys, UIShopTipPanelView> {
public:
    static void Describe(Class<ShopTipSys>& c);
    using OnBought = std::function<void(std::uint32_t units)>;
    // Nothing opens for a good that is sold out or has no item. The callback may be empty.
    static void OpenShopTip(Rec<ShopCellData> good, OnBought callback, bool showAdBtn);

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    struct Offer {
        Rec<ShopCellData> good;
        OnBought callback;
        bool showAdBtn = false;
    };
    static void Close();
    void DrawItem() const;
    void DrawPrice(bool shortInFull) const;
    int GetUnits() const;
    void Buy();
    void WatchVideo();
    void Finish(Offer bought, int units);

    Offer offer;
};
