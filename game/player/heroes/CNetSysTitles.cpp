// Titles: given whole, filled up by scripts, or rising level by level with what the player does.
#include "game/core/resources/AchievementGainSys.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/account.h"

namespace {
Rec<ResTitleData> KnownTitle(std::uint32_t id) { return KnownRow<ResTitleData>("title", id); }

Rec<SGTitleOneCS> AddTitle(CNetSys& net, std::uint32_t id) {
    const auto title = net.accountCS->title_lst.emplace_back(Rec<SGTitleOneCS>::Make());
    title->id = id;
    return title;
}

// Writing the id matters for titles that rise by level: their record carries the id of the level
// reached last.
void Unlock(SGTitleOneCS& title, const ResTitleData& row) {
    title.id = row.id;
    title.unlock = true;
    AchievementGainSys::OpenSys(row.icon_path);
}

void AddProgress(CNetSys& net, SGTitleOneCS& title, int num) {
    // `exp` is spent when a title is unlocked, while `total_exp` keeps the whole sum.
    AddUpTo(title.exp, num);
    AddUpTo(title.total_exp, num);
    Notify::Event::Firedelay(GameMsgID::E_UpdateTitle);
    net.LocalSaveAccountData();
}

std::uint32_t FirstTitleOf(TitleEnum kind) {
    for (const auto& row : GetAllRecord<ResTitleData>())
        if (row->data.is_first && row->titleEnum == kind) return row->id;
    return 0;
}

void TitlesChanged(CNetSys& net) {
    net.LocalSaveAccountData();
    Announce(Pb::CNetMsgID::E_UpdateTitle);
}
}  // namespace

void CNetSys::TitleRecord(std::uint32_t id) {
    const auto row = KnownTitle(id);
    // A title that has a record already is left as it is, so it isn't announced twice.
    if (!row || GetTitleOne(id)) return;
    Unlock(*AddTitle(*this, id), *row);
    TitlesChanged(*this);
}

// The record is made with the first progress, before the title is earned, so `unlock` and not the
// record's presence tells whether the player has it.
void CNetSys::TitleEggRecord(std::uint32_t id, int num) {
    const auto row = KnownTitle(id);
    auto title = GetTitleOne(id);
    if (!row || num < 0 || (title && title->unlock)) return;
    if (!title) title = AddTitle(*this, id);
    AddProgress(*this, *title, num);
    if (title->exp < row->exp) return;
    // Only the needed part is spent: with 100 needed, 80 there and 30 added, the title unlocks and
    // 10 remain.
    title->exp -= row->exp;
    Unlock(*title, *row);
    TitlesChanged(*this);
}

void CNetSys::TitleRecord(TitleEnum titleEnum, int num) {
    const bool isKind = titleEnum > TitleEnum::E_TitleNil && titleEnum < TitleEnum::E_TitleCount;
    if (!Known(isKind, "kind of title", int(titleEnum)) || num < 0) return;
    auto title = GetTitleOne(titleEnum);
    if (!title) {
        // Id 0 means that no level of this kind has been reached yet. `next_id` names the row to
        // be earned next and starts at the first of the kind.
        title = AddTitle(*this, 0);
        title->title_enum = int(titleEnum);
        title->next_id = FirstTitleOf(titleEnum);
    }
    AddProgress(*this, *title, num);
    if (title->id == 0) TitleLevelupOne(titleEnum);  // only the first level comes by itself
}

// Rises by one level at most in each call. With 250 gathered and 100 needed, 150 remain and
// `next_id` moves on; a further level takes another call, even if the 150 would pay for it.
// Returns false when there is no next row or too little is gathered.
bool CNetSys::TitleLevelupOne(TitleEnum titleEnum) {
    const auto title = GetTitleOne(titleEnum);
    const auto next = title ? GetRecordById<ResTitleData>(title->next_id) : nullptr;
    if (!next || title->exp < next->exp) return false;
    title->exp -= next->exp;
    title->next_id = next->data.next_id;
    Unlock(*title, *next);
    TitlesChanged(*this);
    return true;
}

void CNetSys::TheTitleWear(std::uint32_t titleId) {
    // Every title is written, so the one worn before is taken off. The test for 0 is needed
    // because kinds without a level yet have id 0 and would all count as worn; 0 thus takes the
    // title off.
    for (const auto& title : GetTitleData()) title->is_wear = titleId != 0 && title->id == titleId;
    TitlesChanged(*this);
}

Rec<SGTitleOneCS> CNetSys::GetTitleOne(TitleEnum titleEnum) const {
    return RecordWith(GetTitleData(), &SGTitleOneCS::title_enum, int(titleEnum));
}

// For titles that rise by level only the present level's id is found, as each new level overwrites
// the one before. Search by kind to get their progress.
Rec<SGTitleOneCS> CNetSys::GetTitleOne(std::uint32_t titleId) const {
    return RecordWith(GetTitleData(), &SGTitleOneCS::id, titleId);
}

std::uint32_t CNetSys::GetTitleWearId() const {
    const auto worn = RecordWith(GetTitleData(), &SGTitleOneCS::is_wear, true);
    return worn ? worn->id : 0;
}
