/*
 * Pairs the heroes of the skins table with their records, prices them by ownership, and copies a
 * card's values into its widgets.
 */
#include "game/features/hero/HeroCards.h"

#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "views/uirole/HeroCardItem.h"

List<CreateHeroData> CreateHeroData::ListAll() {
    List<CreateHeroData> heroes;
    for (const auto& [hero, skins] : AppHelper::heroSkinsDict) heroes.Add({GetRecordById<ResHeroData>(hero), skins});
    return heroes;
}

// Ownership is asked again at each call, so a price kept from earlier can be stale.
std::uint32_t CreateHeroData::Price() const { return Net().GetIfOwnHero(heroData->id) ? 0 : heroData->data.price; }

void HeroCard::Fill(Node& card) const {
    HeroCardItemView& view = *card.Get<HeroCardItemView>();
    SetPicture(view.HeroImg, picture);
    view.HeroName->SetText(name);
    view.Lock->Show(!owned);
    view.Selected->Show(selected);
    OnPress(view.BtmImg, onPress);
}
