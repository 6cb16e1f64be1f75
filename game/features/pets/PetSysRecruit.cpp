// The three pets on offer, calling others, a closer look at one, and the pet that the player wishes for.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Pets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

namespace {
// How long both ways of calling stay unusable once a top pet is on offer.
constexpr double secondsToSeeTopPet = 1;
constexpr int wishText = 100224, noWishText = 803053, freeCallsText = 100225, guaranteeText = 10652;

// Offers show neither level nor stars: all are new.
void FillOfferHead(PetHeadView& head, const Rec<SGPetOneCS>& pet) {
    // FillHead goes first, so that the empty level and the zero stars have the last word.
    PetCells::FillHead(head, pet);
    head.LevelTxt->SetText("");
    PetCells::FillStars(*head.StarPanel, 0);
}

// An offer already taken stays in its place with Null shown where Condition was. If the pet has no
// item row, its description is left empty.
void FillOffer(RecruitBtnView& view, const SGFreshPetOneCS& offer) {
    const Rec<ResItemData> item = AppHelper::GetItemData(offer.one->pet_id);
    FillOfferHead(*view.Head, offer.one);
    view.LoreTxt->SetText(item ? item->desc() : "");
    view.Price->ShowPrice(AppHelper::PetStone, offer.cost);
    Show(view.Condition, !offer.taked);
    Show(view.Null, offer.taked);
}

// Reads the offers as they stand now, so CallOthers has to ask after the new batch has come.
bool OffersTopPet() {
    return std::ranges::any_of(Net().GetRecruitPets(),
                               [](const auto& offer) { return offer->one->quality >= PetRules::Top_Quality; });
}
}  // namespace

// Both ways of calling end here, and byVideo tells which one it was. When the new batch holds a
// top pet, both buttons are made unusable for a moment.
void PetSys::CallOthers(bool byVideo) {
    Net().FreshPetRecruitPool(byVideo, AppHelper::PetStone, RefreshCost());
    // The page may be gone by now, as a video's reward can come late, and without CtrlUI there are
    // no buttons to hold back.
    if (!CtrlUI || !OffersTopPet()) return;
    // The second tap of a hasty finger would send the pet away unseen that many batches have earned.
    for (const Ref<Node>& way : {CtrlUI->RecruitPanel->AdRecuitBtn, CtrlUI->RecruitPanel->MatRecuitBtn}) {
        const Ref<Button> button = way->Get<Button>();
        button->SetUsable(false);
        // The timer outlives this call, so it keeps its own reference to the button and tests it
        // before use.
        After(secondsToSeeTopPet, [button] {
            if (button) button->SetUsable(true);
        });
    }
}

// Binds the offers, the preview and the wish window. The handlers read cache_recruit_index and
// must_click_petid at the tap, so they act on whatever was last opened or marked.
void PetSys::BindRecruit() {
    const PetRecruitView& panel = *CtrlUI->RecruitPanel;
    const PetRecruitPreviewView& preview = *CtrlUI->RecruitPreviewPanel;
    const PetMustView& wish = *CtrlUI->RecruitMustPanel;
    const auto buy = [this] {
        Net().RecruitPet(cache_recruit_index);
        Show(CtrlUI->RecruitPreviewPanel, false);
    };
    // Handed to MustPet to run as its callback: it closes the window and redraws the wish on the
    // page behind it.
    const auto mustCallback = [this] {
        Show(CtrlUI->RecruitMustPanel, false);
        MustRateRecruit();
    };
    // Wraps a handler so that it does nothing while the button is unusable. Both ways test
    // MatRecuitBtn, which is enough because CallOthers turns both buttons off and on together. The
    // inner function copies the button and the handler, as it is run long after this one returns.
    const auto unlessGrey = [button = panel.MatRecuitBtn->Get<Button>()](std::function<void()> call) {
        return [=] {
            if (button->IsUsable()) call();
        };
    };
    const auto callByVideo = [this] {
        // The call for others is made from the reward callback, not from the tap itself.
        AdController::Instance()->ShowPosAds(AdType::PetFree, [this] { CallOthers(true); });
    };
    Bind({{panel.AdRecuitBtn, click, unlessGrey(callByVideo)},
          {panel.MatRecuitBtn, click, unlessGrey([this] { CallOthers(false); })},
          {panel.RecruitOneBgImg, click, [this] { UpdateMustPetPanel(Net().GetMustPetId()); }},
          {preview.BuyPetBtn, click, buy},
          {wish.MustPetBtn, click, [this, mustCallback] { Net().MustPet(must_click_petid, mustCallback); }}});
    // The index is captured by value, so each offer's buttons keep their own number after the loop
    // has ended. Condition buys at once, while PetClick opens the preview first.
    for (int i = 0; i < int(panel.Offers.size()); ++i)
        Bind({{panel.Offers[i]->Condition, click, [i] { Net().RecruitPet(i); }},
              {panel.Offers[i]->PetClick, click, [this, i] { UpdateRecruitPOPPanel(i); }}});
    BindClose(CtrlUI->RecruitPreviewPanel, preview.CloseRecruitPreviewPanelBtn, preview.CloseBG);
    BindClose(CtrlUI->RecruitMustPanel, wish.CloseRecruitMustPanelBtn, wish.CloseBG);
    wish.TopPetPool->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        const std::uint32_t petid = cell->GetData<Rec<ResPetData>>()->id;
        PetThumbNailView& view = *cell->GetNode().Get<PetThumbNailView>();
        // The pool holds table rows, not pets that the player owns, so a specimen is made from the
        // id to fill the cell.
        PetCells::FillThumbNail(view, PetCells::Specimen(petid));
        Show(view.ClickObj, petid == must_click_petid);
    };
    wish.TopPetPool->onCellClick = [this](Ref<ScrollViewCell> cell, int) {
        PlayClick();
        UpdateMustPetPanel(cell->GetData<Rec<ResPetData>>()->id);
    };
}

// Redraws the offers, the free calls left, the price and the wish. A place for which no offer is
// found is hidden rather than left with the pet of an earlier batch.
void PetSys::UpdateRecruitUI() {
    const PetRecruitView& panel = *CtrlUI->RecruitPanel;
    for (int i = 0; i < int(panel.Offers.size()); ++i) {
        const Rec<SGFreshPetOneCS> offer = Net().GetRecruitPetByIndex(i);
        Show(panel.Offers[i], bool(offer));
        if (offer) FillOffer(*panel.Offers[i], *offer);
    }
    panel.AdsTxt->SetText(PageText(freeCallsText, AdController::Instance()->LastNum(AdType::PetFree)));
    panel.RefreshPrice->ShowPrice(AppHelper::PetStone, RefreshCost());
    MustRateRecruit();
    // A video's reward may bring other offers while the player looks at one, and he must see what he would buy.
    if (IsShown(CtrlUI->RecruitPreviewPanel)) UpdateRecruitPOPPanel(cache_recruit_index);
}

// Shows the wish and how far off the guarantee is. It also runs alone after a new wish, when the
// offers need no redraw. An id without a pet row counts as no wish.
void PetSys::MustRateRecruit() {
    const PetRecruitView& panel = *CtrlUI->RecruitPanel;
    const Rec<ResPetData> wish = GetResPet(Net().GetMustPetId());
    Show(panel.RecruitOneImg, bool(wish));
    Show(panel.NoChoice, !wish);
    if (wish) SetItemIcon(panel.RecruitOneImg, wish->id);
    panel.RecruitOneTxt->SetText(wish ? PageText(wishText, wish->name()) : PageText(noWishText));
    // Counts down: with a limit of 50 and 48 calls counted, the text gets 2.
    panel.RecruitDiscountInfo->SetText(PageText(guaranteeText, TopQuality_NumLimit - Net().PetNotTopRefreshNum()));
}

// Opens the preview for an offer, or redraws it when new offers arrive under it. Without an offer
// or a pet row it leaves window and index as they were.
void PetSys::UpdateRecruitPOPPanel(int index) {
    const Rec<SGFreshPetOneCS> offer = Net().GetRecruitPetByIndex(index);
    const Rec<ResPetData> row = offer ? GetResPet(offer->one->pet_id) : nullptr;
    if (!row) return;
    const PetRecruitPreviewView& preview = *CtrlUI->RecruitPreviewPanel;
    // The buy button uses this index, so it must change together with what the window shows.
    cache_recruit_index = index;
    Show(CtrlUI->RecruitPreviewPanel, true);
    FillOfferHead(*preview.Head, PetCells::Specimen(row->id));
    PetCells::FillBonus(*preview.Bonus, *offer->one);
    ShowSkills(*preview.RPPetSkills, offer->one);
    preview.RPCostMat->ShowPrice(AppHelper::PetStone, row->cost);
    // Exactly one of the two shows, so an offer already taken can be looked at but not bought
    // again.
    Show(preview.BuyPetBtn, !offer->taked);
    Show(preview.AlreadyRecruitBtn, offer->taked);
}

// Opens the wish window and also redraws it after each tap in the pool. The mark is a choice on
// screen; the wish itself changes when MustPetBtn is tapped. An id that gives no specimen shows
// the window without a choice.
void PetSys::UpdateMustPetPanel(std::uint32_t marked) {
    const PetMustView& wish = *CtrlUI->RecruitMustPanel;
    const Rec<SGPetOneCS> pet = PetCells::Specimen(marked);
    // Set before the pool is bound at the end, because the cells compare their pets with it.
    must_click_petid = marked;
    Show(CtrlUI->RecruitMustPanel, true);
    PetCells::FillThumbNail(*wish.ChoosedPetNail, pet);
    wish.ChoosedPetNameTxt->SetText(pet ? GetResPet(marked)->name() : PageText(noWishText));
    wish.ChoosedPetLvTxt->SetText(pet ? "Lv.1" : "");
    ShowSkills(*wish.ChoosedPetSkills, pet, false);
    Show(wish.ChoosedPetSkills, bool(pet));
    Show(wish.NoWish, !pet);
    wish.TopPetPool->BindDataSource(GetAllTopPets(), false);
}
