#pragma once
// The authority over the player's state. It holds every save record; whoever wants to change one asks an operation
// here, which ends by queueing the records it touched. One source file for each family of operations.
#include <functional>
#include <memory>
#include <set>
#include <span>
#include <string>

#include "game/core/framework/GameSys.h"
#include "game/core/framework/Notify.h"
#include "game/core/records/Disk.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/types/DateTime.h"
#include "game/player/PlayerServices.h"

class CNetSys;
class Backups;
class RecordWriter;
struct RecordFolder;
struct SGGameBaseCS;
struct SGRoleOneCS;
struct SGSuitOneCS;
#define RECORD(message, field, request, operation, upload) struct SG##message;
#include "game/core/records/Records.inc"
#undef RECORD
namespace google::protobuf {
class Message;
}  // namespace google::protobuf

// One save record, for whoever treats all alike: loading, saving, the backup server.
struct RecordRow {
    std::string_view name;  // of its message and file
    GameMsgID request;
    int uploadId;
    Rec<SGGameBaseCS> (*header)(const CNetSys& from);  // empty before the record is loaded
    std::string (*encode)(const CNetSys& from);        // the bytes of its message
    void (*take)(CNetSys& into, const google::protobuf::Message& message);
};

class CNetSys : public GameSys<CNetSys>, public PlayerState {
public:
    static void Describe(Class<CNetSys>& c);
    static PlayerServices services;

    // The records, all there once LoadData has run.
#define RECORD(message, field, request, operation, upload) Rec<SG##message> field;
#include "game/core/records/Records.inc"
#undef RECORD
    static std::span<const RecordRow> GetRecords();

    // Saving (CNetSysSave.cpp). LocalSave… queues a record: it is written with the next step, once, however often it
    // was asked for. Save… returns when the file stands; false when the disk refuses, which the player is told.
#define RECORD(message, field, request, operation, upload) \
    bool Save##operation();                                \
    void LocalSave##operation();
#include "game/core/records/Records.inc"
#undef RECORD
    bool SaveBagData();
    void LocalSaveBagData();
    void SaveQueued();  // writes what is queued and waits for it
    void CloseSave();   // the same, and this run writes nothing any more

    // The start (CNetSysLoad.cpp, CNetSysInit.cpp, CNetSysHeroes.cpp).
    void LoadData();
    bool CheckGameerror();             // right after it; false when a record is damaged, and the player has been told
    void WriteData();                  // fills what is new and queues every record
    void GameBegin();                  // stamps the login
    void SetOnlineToday(int minutes);  // he was seen just now, after so many minutes more of play
    void ResetOnline();                // the counters of the day
    bool InitMainDBKey();
    bool FirstGame = false, IsLogin = false, IsappError = false;
    void AppError() { IsappError = true; }
    bool hasModifyMD5() const { return m_modified; }
    static std::string CreateAccountID(bool backup);  // with `backup` for one who continues from another's save

    // Parts of the first filling that rules use again (CNetSysInit.cpp).
    void ResetOfflineHost();
    void RefreshGiftActivitys();
    void RefreshSwapActivitys();
    void SetNewTalentPage();
    void SetBeginActivity7Day(bool force);
    void CreateNewMonth(DateTime nowDay, std::uint32_t order);
    bool CheckHasNone() const;  // a day of the sign-in calendar has passed unsigned
    void FillSmeltLists();

    // Heroes (CNetSysHeroes.cpp).
    void CreatRolePlayer(int index, std::uint32_t hero_id, const std::string& name);
    void UnlockSkillBook(std::uint32_t skillId);
    Rec<SGRoleOneCS> GetRole() const;  // the current one of the legacy record
    Rec<SGRolePlayerOneCS> GetRolePlayer(int index) const;
    using PlayerState::GetRolePlayer;
    static bool CheckSlotCanPutSkill(ItemSlot slot);

    // Backups (CNetSysBackup.cpp). The copying happens on the save thread.
    void BackupAll();
    // Puts a backup in the place of the save and ends the game. False when that cannot be: nothing changed, the player
    // is told, and `refused` follows when he has read it.
    bool RestoreAll(const std::string& backupFolderName, std::function<void()> refused = {});
    static Backups GetBackups();
    bool PopNotice = false;  // the permission for shared storage was asked for in this run

    // ---- Coins, diamonds and experience

    // ---- Items and equipment

    // ---- Heroes, slots, skills and gems

    // ---- Talents, titles and the monster book

    // ---- Pets

    // ---- The account: cards, counters, online time and recharge

    // ---- Maps and hosting

    // ---- Tasks, achievements and sign-in

    // ---- Shops

    // ---- Events

    // ---- What the rules ask (PlayerState)
    std::uint32_t GetLevel() const override;
    int GetVersionMonsterLimit() const override;
    Rec<SGRolePlayerCS> RolePlayerRecord() const override { return rolePlayerCS; }
    Rec<SGAccountDataCS> AccountRecord() const override { return accountCS; }
    Rec<SGTalentTreeCS> TalentRecord() const override { return talentTreeCS; }
    Rec<SGMonsterBookCS> MonsterBookRecord() const override { return monsterBookCS; }
    Rec<SGMapCS> MapRecord() const override { return mapCS; }

    CNetSys();
    ~CNetSys() override;
    void Destroyed() override;
    static Disk* disk;  // a test's own; null for the real one

protected:
    void SysAwake() override;

private:
    static DateTime Now();
    static void Queue(GameMsgID request) { Notify::Event::Firedelay(request); }
    static bool ChecksRecords();
    RecordFolder SaveFolder() const;
    RecordFolder CacheFolder() const;

    bool Save(const RecordRow& row);
    void QueueWrites();
    void Write(const RecordRow& row, std::function<void(bool worked)> done);
    void Wrote(const RecordRow& row, bool worked);
    Routine TryAgain();

    void Load(const RecordRow& row);
    void TakeIdentity();
    bool IsKeyLost() const;
    void Prepare(std::initializer_list<GameMsgID> requests);
    static void MakeHeader(SGGameBaseCS& header);

    void InitSettingData();
    void InitEnrollRefreshCS();
    void InitBagData();
    void InitWareHouseData();
    void InitAdCDTimeData();
    void InitAccountData();
    void FindRepeatedPet(std::uint32_t id);
    void InitExpData();
    void InitShopData();
    void InitAchieveData();
    void InitMapData();
    void InitMonthSignData();
    void InitTalentData();
    void InitMonsterBookCS();
    void InitRolePlayerCS();
    void MakeFirstHero();
    void CarryOverRole();
    void CarryOverSuit(const SGSuitOneCS& suit, int index);
    void PetSysOld2New();
    void InitPetCS();

    std::unique_ptr<RecordWriter> m_writer;
    std::set<std::string_view> m_damaged;  // records whose file must not be written over
    std::set<std::string_view> m_unsaved;  // records that the disk refused; they are tried again
    Routine m_retry;
    bool m_modified = false;
    bool m_closed = false;  // a restored save waits for the next start, or none: nothing may be written any more
};
