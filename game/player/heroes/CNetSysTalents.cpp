// The pages of the talent tree. All pages have the same points to spend, and each suit uses one of them.
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/heroes.h"
#include "twins/maps.h"

namespace {

Rec<SGTalentPageCS> KnownPage(const CNetSys& net, int page) {
    return Known(net.GetTalentPageByIndex(page), "talent page", page);
}

void TalentsChanged(CNetSys& net) {
    net.LocalSaveTalentData();
    Announce(Pb::CNetMsgID::E_UpdateTalent);
}

// The root talent stays on an empty page and costs no point, so the count starts at 0 with the
// root in the list.
void Clear(SGTalentPageCS& page) {
    page.list = {Rec<SGTalentOneCS>::Make(SGTalentOneCS{CNetSys::rootTalent})};
    page.use_point = 0;
}
}  // namespace

void CNetSys::SetTalentPoint() {
    const int points = GetMainMapChapterTalentPoint();
    // std::exchange stores the new points and returns the old ones, so the data is saved only when
    // the number has changed.
    if (std::exchange(talentTreeCS->point, points) != points) LocalSaveTalentData();
}

void CNetSys::SetNewTalentPage() {
    // The page gets its root talent before it is saved, so a page without one doesn't reach the
    // saved data.
    Clear(*talentTreeCS->pages.emplace_back(Rec<SGTalentPageCS>::Make()));
    LocalSaveTalentData();
}

int CNetSys::GetTalentPageCount() const { return talentTreeCS->pages.Count(); }
Rec<SGTalentPageCS> CNetSys::GetTalentPageByIndex(int page) const { return RecordAt(talentTreeCS->pages, page); }

int CNetSys::GetTalentPageIndex() const {
    const auto suit = GetRolePlayer();
    // 0 is also the index of the first page, so a missing suit can't be told from a suit that uses
    // that page.
    return suit ? suit->talent_id : 0;
}

Rec<SGTalentOneCS> CNetSys::GetTalentOneCS(const Rec<SGTalentPageCS>& page, std::uint32_t id) {
    return page ? RecordWith(page->list, &SGTalentOneCS::id, id) : nullptr;
}

bool CNetSys::GetIsunlock(int page, std::uint32_t id) const {
    return bool(GetTalentOneCS(GetTalentPageByIndex(page), id));
}

int CNetSys::GetTalentUsedPoint(int page) const {
    const auto found = GetTalentPageByIndex(page);
    return found ? found->use_point : 0;
}

// Points spent on one page don't count on another: of 20 points, a page with 12 used has 8 left
// while a page with 5 used has 15.
int CNetSys::GetTalentLeftPoint(int page) const { return talentTreeCS->point - GetTalentUsedPoint(page); }

void CNetSys::SetUnlockTalentOne(int page, std::uint32_t id) {
    const auto found = KnownPage(*this, page);
    if (!found || !Known(AppHelper::GetTalentData(id), "talent", id)) return;
    // A talent not yet on the page is added first and then raised, so one line serves the first
    // point and later ones.
    ++FindOrAdd(found->list, &SGTalentOneCS::id, id)->level;
    ++found->use_point;
    TalentsChanged(*this);
}

void CNetSys::SetLockTalentOne(int page, std::uint32_t id) {
    const auto found = KnownPage(*this, page);
    // The root can't be taken away. Remove must succeed before a point is given back, so a talent
    // that is not on the page doesn't lower the count.
    if (!found || id == rootTalent || !found->list.Remove(GetTalentOneCS(found, id))) return;
    --found->use_point;
    TalentsChanged(*this);
}

void CNetSys::SetLockTalentAll(int page) {
    const auto found = KnownPage(*this, page);
    if (!found) return;
    // Setting the used points to 0 gives them all back, since the points left are worked out from
    // that number.
    Clear(*found);
    TalentsChanged(*this);
}

bool CNetSys::SetChangeTalentPage(int page) {
    const auto suit = GetRolePlayer();
    if (!suit || !KnownPage(*this, page) || page == suit->talent_id) return false;
    // The choice is kept both in the suit and in the talent record, so both are saved below. Pages
    // count from 0 but are shown from 1, hence `page + 1` in the message.
    talentTreeCS->index = suit->talent_id = page;
    MessageTipSys::ShowMessage(SharedText::pageChosen, {page + 1});
    LocalSaveRolePlayerCS();
    TalentsChanged(*this);
    return true;
}

void CNetSys::ClearTalent() {
    talentTreeCS->index = 0;
    talentTreeCS->pages.clear();
    // The fresh page becomes page 0 before the suits are pointed to it.
    SetNewTalentPage();
    for (const auto& suit : GetAllRolePlayers()) suit->talent_id = 0;
    LocalSaveRolePlayerCS();  // in the same set, so that no saved suit ever names a page that is gone
    SaveTalentData();
    Announce(Pb::CNetMsgID::E_UpdateTalent);
}
