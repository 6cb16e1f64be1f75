// Refining: the player locks the talents to keep, pays for new ones in the other slots, and takes or drops them.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/pets/PetCells.h"
#include "game/features/pets/PetSys.h"
#include "game/player/CNetSys.h"
#include "views/uipet/refiningitem.h"

namespace {
constexpr int lastUnlockedText = 100221;

// Shared by the pool and by the two result columns. It returns the view so that the pool can add
// its lock marks, which the columns leave alone. The talent must not be null.
RefiningItemView& FillRow(Node& row, const Rec<SGPetTalentOneCS>& talent) {
    RefiningItemView& view = *row.Get<RefiningItemView>();
    PetCells::FillTalent(*view.PetTalentItem, talent);
    view.NameTxt->SetText(PetCells::TalentName(*talent));
    view.DescTxt->SetText(PetCells::TalentText(*talent));
    SetPicture(view.BackgroundImg, GameItemHelper::GetPetTalentQualityFrameStr(talent->quality));
    Show(view.OrangeFx, talent->quality == PetRules::PetTalent_QualityMax);
    return view;
}

// The callback holds its own copy of the talents, so a column does not change when the fields
// behind the result are cleared.
void FillColumn(GridLayoutHelper& column, const PetTalents& talents) {
    column.BindDataSource(talents.Count(), [talents](Node& row, int slot) { FillRow(row, talents[slot]); });
}
}  // namespace

// Taking and dropping a result both end in UpdateRefiningPanel_NoRelease, which clears it and
// closes the window. Taking first sends the replaced ids with the talents drawn for them, and
// redraws from the callback.
void PetSys::BindRefining() {
    const PetRefiningView& panel = *CtrlUI->PetRefiningPanel;
    const auto keep = [this] {
        Net().RefiningResultKeep(clicked_pet_id, needFreshTalentids, afterrefreshList,
                                 [this] { UpdateRefiningPanel_NoRelease(); });
    };
    Bind({{panel.RefiningBtn, click, [this] { RefiningbtnClick(); }},
          {CtrlUI->afterrefining->KeepRefiningResultBtn, click, keep},
          {CtrlUI->afterrefining->CancelRefiningResultBtn, click, [this] { UpdateRefiningPanel_NoRelease(); }}});
    // A result belongs to the talent page that it was drawn for, and another tab could turn that page.
    scope.Listen(GameMsgID::E_GroupTab, [this] {
        if (innerTabs.GetOpen() != TabType::Pet_Refining) DropRefiningResult();
    });
    panel.RefiningPools->onCellInit = [this](Ref<ScrollViewCell> cell, int slot) {
        const RefiningItemView& view = FillRow(cell->GetNode(), cell->GetData<Rec<SGPetTalentOneCS>>());
        // lockstat holds slot numbers, not talent ids, so two equal talents can be locked apart
        // from each other.
        Show(view.LockTag, lockstat.contains(slot));
        Show(view.UnLockTag, !lockstat.contains(slot));
    };
    panel.RefiningPools->onCellClick = [this](Ref<ScrollViewCell>, int slot) { RefiningItemClick(slot); };
}

// Starts afresh with no locks. Whatever should keep the player's locks calls the other method
// instead.
void PetSys::UpdateRefiningPanel() {
    lockstat.clear();
    UpdateRefiningPanel_NoRelease();
}

// Redraws the tab and keeps the locks. A waiting result is dropped even when there is no pet,
// which is why that comes before the test.
void PetSys::UpdateRefiningPanel_NoRelease() {
    const Rec<SGPetOneCS> pet = runningpet();
    const PetRefiningView& panel = *CtrlUI->PetRefiningPanel;
    DropRefiningResult();
    if (!pet) return;
    PetCells::FillHead(*panel.Head, pet);
    panel.RefiningPools->BindDataSource(pet->Get_Talents(), false);
    // The price depends on the number of locks, so each lock set or released needs this redraw.
    PetCells::ShowStock(*panel.RefiningMat, AppHelper::PetRefiningStone, RefiningMatNum(int(lockstat.size())));
    Show(panel.RefiningBtnRed, Net().PetRefiningRed(pet->id));
}

// Turns the lock of one slot on or off, then redraws the marks and the price.
void PetSys::RefiningItemClick(int slot) {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    PlayClick();
    // erase returns how many it removed: 1 means that the slot was locked and is now free, 0 that
    // it was free and is to be locked.
    if (!lockstat.erase(slot)) {
        // One slot must stay free, or there would be nothing to refine. With 4 talents and 2
        // locks, 3 >= 4 fails and the third lock is set; with 3 locks, 4 >= 4 holds and the fourth
        // is refused.
        if (int(lockstat.size()) + 1 >= pet->Get_Talents().Count()) return MessageTipSys::ShowMessage(lastUnlockedText);
        lockstat.insert(slot);
    }
    UpdateRefiningPanel_NoRelease();
}

// Sorts the talents into kept and replaced, asks for new ones, and shows old and new side by side.
// The old list is read before the request, for the comparison.
void PetSys::RefiningbtnClick() {
    const Rec<SGPetOneCS> pet = runningpet();
    if (!pet) return;
    const PetTalents talents = pet->Get_Talents();
    List<std::uint32_t> locked, replaced;
    // With slot 1 of 4 locked, locked gets that talent's id, and replaced gets those of slots 0, 2
    // and 3 in that order.
    for (int slot = 0; slot < talents.Count(); ++slot)
        (lockstat.contains(slot) ? locked : replaced).Add(talents[slot]->id);
    const std::optional<PetTalents> drawn =
        Net().PetRefining(pet->id, locked, replaced, RefiningMatNum(locked.Count()));
    // Redraws the stock even when nothing was drawn. It also clears the result fields, so they
    // must be filled after it, not before.
    UpdateRefiningPanel_NoRelease();
    if (!drawn) return;
    needFreshTalentids = replaced;
    afterrefreshList = *drawn;
    UpdateAfterRefiningUI(talents);
}

// Puts the drawn talents into the free slots in order. With slot 1 locked and a, b, c drawn, the
// column reads a, the old talent, b, c. This needs one drawn talent for each free slot, and the
// same locks as when they were drawn.
void PetSys::UpdateAfterRefiningUI(const PetTalents& before) {
    PetTalents after = before;
    for (int slot = 0, next = 0; slot < after.Count(); ++slot)
        if (!lockstat.contains(slot)) after[slot] = afterrefreshList[next++];
    Show(CtrlUI->afterrefining, true);
    FillColumn(*CtrlUI->afterrefining->BeforeRefiningPool, before);
    FillColumn(*CtrlUI->afterrefining->AfterRefiningPool, after);
}

// Clears the ids and the talents together, as the keep button sends them as a pair, and hides the
// window that shows them.
void PetSys::DropRefiningResult() {
    needFreshTalentids.clear();
    afterrefreshList.clear();
    Show(CtrlUI->afterrefining, false);
}
