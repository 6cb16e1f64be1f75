// Switches, searches, companions and other small things of the account.
#include "engine/base/Strings.h"
#include "engine/device/Preferences.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/pets/PetRules.h"
#include "twins/account.h"
#include "twins/heroes.h"
#include "twins/pets.h"
#include "twins/settings.h"

using enum Pb::CNetMsgID;

namespace {
constexpr int mostSearches = 7;
constexpr int noPetText = 100140, petChangedText = 100141;
}  // namespace

void CNetSys::OpenOrCloseMusic(bool open) {
    settingCS->music = open ? 1 : 0;
    AudioMgr::TurnOnBgAudio(open);
    // The switch is also kept in the preferences, as a volume of 1 or 0, apart from the settings
    // record.
    Preferences::SetFloat(AudioMgr::titleVolume, open ? 1 : 0);
    LocalSaveSettingData();
}

void CNetSys::OpenOrCloseSound(bool open) {
    settingCS->sound = open ? 1 : 0;
    AudioMgr::TurnOnAudio(open);
    LocalSaveSettingData();
}

bool CNetSys::GetMusicOnOff() const { return settingCS->music == 1; }
bool CNetSys::GetSoundOnOff() const { return settingCS->sound == 1; }

void CNetSys::AddSearchItem(const std::string& words) {
    // Trim serves this test only. The words are stored as typed, so "a" and " a" become two
    // entries.
    if (Trim(words).empty()) return;
    ++FindOrAdd(expCS->keywords, &SGSearchItem::words, words)->count;
    // A repeated search raises its count but keeps its place, so the front holds the words that
    // were first searched longest ago. An eighth entry pushes that one out, however high its
    // count. The new entry stands at the back and can't be the one removed.
    if (expCS->keywords.Count() > mostSearches) expCS->keywords.RemoveAt(0);
    LocalSaveExpData();
}

const List<Rec<SGSearchItem>>& CNetSys::Geteywords() const { return expCS->keywords; }

void CNetSys::ChangePet() {
    if (accountCS->petlist.empty()) return MessageTipSys::ShowMessage(noPetText);
    // Steps to the next pet and from the last back to the first: with three pets, index 2 gives 3,
    // which is past the end and becomes 0.
    const std::uint32_t next = accountCS->pet + 1;
    ChangePet(next < accountCS->petlist.size() ? next : 0);
    if (auto item = AppHelper::GetItemData(GetCurrentPet())) MessageTipSys::ShowMessage(petChangedText, {item->name()});
}

void CNetSys::ChangePet(std::uint32_t petIndex) {
    if (petIndex >= accountCS->petlist.size()) return Log::Warning("refused: the account has no pet {0}", petIndex);
    accountCS->pet = petIndex;
    LocalSaveAccountData();
    Announce(E_UpdatePet);
}

std::uint32_t CNetSys::GetCurrentPet() const {
    // An index past the end, as with an empty list, reads as 0, which CheckHasPet treats as no
    // pet.
    return accountCS->pet < accountCS->petlist.size() ? accountCS->petlist[accountCS->pet] : 0;
}

bool CNetSys::CheckHasPet(std::uint32_t petId) const { return petId != 0 && accountCS->petlist.Contains(petId); }

void CNetSys::AddPet(std::uint32_t petId) {
    if (petId != 0) AddPetByID(petId);
}

bool CNetSys::AddPetByID(std::uint32_t petid) {
    // False means that the rules know no such pet, and nothing has changed then. AddPet drops this
    // answer.
    if (!PetRules::PetExist(petid)) return false;
    // The new record goes into the pools of the role, while ChangePet and CheckHasPet look at the
    // petlist of the account.
    rolePlayerCS->pet->pet_pools.Add(GetTopPetOneCS(petid));
    AddUnlockPetPool(petid);
    LocalSaveRolePlayerCS();
    Announce(E_Pet);
    return true;
}

void CNetSys::ChangeFollow(std::uint32_t follower) {
    // The exchange stores the new follower and returns the old one, so choosing the same again
    // neither saves nor announces anything. ChangeWing works alike.
    if (std::exchange(accountCS->follower, follower) == follower) return;
    LocalSaveAccountData();
    Announce(E_UpdateFollow);
}

void CNetSys::ChangeLeave(std::uint32_t follower) {
    // Only the follower that is shown now is taken off. Another one that leaves changes nothing.
    if (accountCS->follower == follower) ChangeFollow(0);
}

void CNetSys::ChangeWing(std::uint32_t wingId) {
    if (std::exchange(accountCS->wing, wingId) == wingId) return;
    LocalSaveAccountData();
    Announce(E_UpdateWing);
}

void CNetSys::AddCurseData(std::uint32_t id) {
    if (AddOnce(accountCS->curse_lst, id)) LocalSaveAccountData();
}

bool CNetSys::GetCurseData(std::uint32_t id) const { return accountCS->curse_lst.Contains(id); }

void CNetSys::SetDeadCount() {
    ++accountCS->dead_count;
    LocalSaveAccountData();
}

void CNetSys::RefreshDeadCount() {
    // Sets the count to 0 in every case, but saves only when it was not 0 before.
    if (std::exchange(accountCS->dead_count, 0) != 0) LocalSaveAccountData();
}

void CNetSys::SetRealName(bool adult, bool check) {
    accountCS->is_adult = adult;
    accountCS->check_realname = check;
    LocalSaveAccountData();
}

bool CNetSys::GetIsAdult() const { return accountCS->is_adult; }
bool CNetSys::GetHasCheckRealName() const { return accountCS->check_realname; }
std::int64_t CNetSys::GetLastFileCopyTime() const { return accountCS->file_copy_time; }
