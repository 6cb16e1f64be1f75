#pragma once
// What the player has, what things cost, and buying them. Coins and diamonds go by their item ids.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/core/framework/Scope.h"
#include "game/core/types/SGReward.h"

// The piece "stock", and both halves of "money": shows how many the player has for as long as it is seen.
class StockView : public Component {
public:
    static void Describe(Class<StockView>& c);
    void SetItem(std::uint32_t id);

    void Enabled() override;
    void Disabled() override { scope.End(); }

private:
    void Draw();
    std::uint32_t item = 0;
    Scope scope;
};

// The piece "price". The first two turn red and answer false when the player has too few.
class PriceView : public Component {
public:
    static void Describe(Class<PriceView>& c);
    bool ShowPrice(std::uint32_t item, std::int64_t needed);        // "30"
    bool ShowStock(std::uint32_t item, std::int64_t needed);        // "46/30": owned, then needed
    void ShowPriceOrFree(std::uint32_t item, std::int64_t needed);  // for 0 the plate says that it is free
    void ShowText(std::uint32_t item, std::string text);
};

std::string StockText(std::int64_t needed, std::int64_t owned);  // what ShowStock writes

// Test, ask, test again, pay, apply. The game goes on while the question is open, so all is tested twice.
//
//     Purchase{.cost = {{AppHelper::gold_stone, 200}}, .question = PageText(addPageText, 200),
//              .allowed = [] { return MayAddPage(); }, .apply = [] { AddPage(); }}.Offer();
struct Purchase {
    List<SGReward> cost;
    std::string question;           // empty: bought unasked
    int shortText = 0;              // told when the player has too few, with the item's name; 0 is the common one
    std::function<bool()> allowed;  // whatever else must hold; tells the player itself why not
    std::function<void()> apply;    // may run after the page that offered it was closed
    bool applyPays = false;         // `apply` is an operation of the authority that takes the cost itself

    void Offer() const;

private:
    bool Test() const;
    void Complete() const;
};
