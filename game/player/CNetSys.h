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
#include "game/player/items/CDropTempCS.h"
#include "game/player/items/ItemKinds.h"

class CNetSys;
class Backups;
class ItemBase;
class ItemSmeltData;
class RecordWriter;
struct ResHeroData;
struct ResItemData;
struct SGEquipBookItemCS;
struct SGMonsterBookPageOneCS;
struct SGTalentPageCS;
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
    // (items/CNetSysMoney.cpp)
    bool InitOk() const { return bool(accountCS); }
    std::uint64_t GetCoin() const;
    std::uint64_t GetDiamond() const;
    std::uint64_t GetExp() const;
    std::uint64_t GetExpMax() const;  // what this level needs
    bool AddMoney(CoinType type, std::uint64_t count, bool showtip = false);
    bool ReduceMoney(CoinType type, std::uint64_t count);  // false, without a word, when the balance is short
    void SetExp(std::uint64_t exp, bool borad = true);     // adds it

    // A cost is lines of items, with coins and diamonds by their item ids. It is paid whole or not at all.
    std::uint32_t GetShortItem(const List<SGReward>& cost) const;  // the first that is not all there, else 0
    // Takes every line and queues their saves and notices. When an item is short, nothing is taken and the page text
    // `shortText`, unless it is 0, is shown with that item's name.
    bool Pay(const List<SGReward>& cost, int shortText = 0);

    // ---- Items and equipment
    // Grants and stock (items/CNetSysItems.cpp). With `board` or `refresh` an operation queues its own saves and
    // notices; without, its caller does. `tip` and `show` open the reward popup. Quality 0 is that of the item's row.
    using Items = List<Rec<SGItemOneCS>>;
    // Answers the item's row; none when the line did not arrive whole in a bag, as with a skill that was only unlocked.
    Rec<ResItemData> AddItemOne(std::uint32_t id, std::int64_t count, std::uint32_t quality = 0, bool board = true,
                                bool tip = false);
    void AddItems(const List<SGReward>& rewards, bool show);
    void AddItems(const List<Rec<SGKeyValue>>& rewards, bool show);
    List<ItemBase> AddItemsReturn(const List<SGReward>& rewards, bool show);  // the lines that arrived
    bool HasRoomFor(const List<SGReward>& rewards) const;                     // their equipment fits into the bag
    bool CheckRoomFor(const List<SGReward>& rewards) const;                   // the same, and says so when not
    std::int64_t AddItemMed(std::uint32_t id, std::int64_t count, int stackLimit);
    // None when the bag is full or the player's settings took the piece apart at once.
    Rec<SGItemOneCS> AddNewEquipMed(std::uint32_t id, int count, std::uint32_t quality, std::uint32_t level);
    int CheckBagGuid() const;                       // a new guid
    bool CheckItemDayNum(std::uint32_t id) const;  // today's limit of the item is reached
    void AddItemDayNum(std::uint32_t id, int count, int dayMax);
    int GetItemNum(std::uint32_t id) const;  // in the item bag
    std::int64_t GetNum(std::uint32_t id) const override;  // coins and diamonds too
    int GetEquipNumByID(std::uint32_t id) const;
    int GetItemNumByGUID(int guid) const;
    Rec<SGItemOneCS> GetEquipByGUID(int guid) const;  // in the equipment bag
    static Rec<SGItemOneCS> GetItemOneCSByGuid(const Items& list, int guid);
    static Rec<SGItemOneCS> GetLastItemOneCSByGuid(const Items& list, int guid);
    static Rec<SGItemOneCS> GetItemOneCSById(const Items& list, std::uint32_t id);
    static Rec<SGItemOneCS> GetLastItemOneCSById(const Items& list, std::uint32_t id, int stackLimit);  // not full
    // These take what is there, however little; Pay tests first.
    void ReduceItemOne(std::uint32_t id, std::int64_t count, bool refresh = true);
    void ReduceItems(const List<SGReward>& cost, bool refresh = true);
    void ReduceItems(const List<Rec<SGKeyValue>>& cost, bool refresh = true);
    static void ReduceBagMed(Items& list, std::uint32_t id, std::int64_t count);
    void RemoveBagOne(int guid, bool board);  // from either bag or the warehouse
    void AddBagEquip(const Rec<SGItemOneCS>& piece, bool board);
    void ReduceBagEquip(int guid, bool board);
    Items GetAllEquips() const;  // in bag, warehouse, book and every suit; a shared piece once for each suit
    CDropTempCS dropTemp;

    // Bag, warehouse and equipment book (items/CNetSysStores.cpp). "Last" is the free room.
    int GetLastBagEquipCapacity() const;
    int GetTotalBagEquipCapacity() const;
    int GetAddedBagEquipCapacity() const;
    bool HasMaxBagCount() const;
    void AddNewBagEquipBlock();
    int GetLastWareHouseCapacity() const;
    int GetTotalWareHouseCapacity() const;
    int GetAddedWareHouseCapacity() const;
    bool HasMaxWareHouseCount() const;
    void AddNewWareHouseBlock();
    void PutInWareHouse(int guid);
    void TakeOutWareHouseOne(int guid);
    void LockWareHouseEquip(int guid, bool locked);
    bool GetInWareHouse(int guid) const;
    void SortWareHouse(WareHouseOrderEnum order);
    static void SortWareHouseList(Items& list, WareHouseOrderEnum order);
    void SortBag();
    static void SortBagList(Items& list);
    void ClearBag();  // of the goods that are no equipment
    void ShowBagItems() const;
    void AddFakeItems(std::uint32_t id, int count);
    Rec<SGEquipBookItemCS> GetEquipItemData(std::uint32_t id) const;
    void PutInEquipBook(int guid);  // refused while the book shows a piece of that kind
    void PutOutEquipBook(std::uint32_t id);
    void TakeRewardEquipBook(std::uint32_t id);

    // Affix rolls (items/CNetSysAffixes.cpp). They change only the piece. `global` rolls a corrupted affix.
    static void SetEquipFixedAffix_new(const Rec<SGItemOneCS>& piece);
    static void SetEquipBaseAffix_new(const Rec<SGItemOneCS>& piece, bool global);
    static void SetEquipWashAffix_new(const Rec<SGItemOneCS>& piece);
    static void SetEquipRandomAttr(const Rec<SGItemOneCS>& piece, int count, bool global);
    static void SetEquipRandomAffix(const Rec<SGItemOneCS>& piece, int count, AffixPosEnum position, bool global);
    static int GetAffixRate(int priority);
    // The line's value, or a new one when that lies outside its range.
    static float CheckEquipAffixOne(const SGKeyValue& line, std::uint32_t quality, AffixPosEnum position);
    void RerollOldEquip();  // the two repairs of old saves
    void ReCollectOldEquip();

    // Crafting (items/CNetSysCrafting.cpp). A stone's count is the price.
    void EquipChaosKeep(const ItemBase& piece, const ItemBase& lockStone, const ItemBase& lockStone2,
                        const ItemBase& stone);
    void EquipTouch(const ItemBase& piece, const ItemBase& stone);
    void EquipRot(const ItemBase& piece, const ItemBase& stone);
    void EquioRot_Back(const ItemBase& piece, const ItemBase& stone);
    void EquipWaveAttr(const ItemBase& piece, const ItemBase& stone);
    void EquipHoleReset(const ItemBase& piece, const ItemBase& stone, bool guide);
    // Asks first when the colours that the player aims at are there already.
    void EquipHoleColorReset(const ItemBase& piece, const ItemBase& stone, int red, int green, int blue, bool guide);
    void GoOnChangeColor(const ItemBase& piece, const ItemBase& stone, bool guide);
    void ChangeEquipMainSkill(const ItemBase& piece, std::uint32_t skillId);

    // Items into other items (items/CNetSysConversions.cpp).
    bool SmeltItems(const List<ItemSmeltData>& rows);
    void ItemDecomp(const List<ItemBase>& items);
    void UseItemBox(int guid, std::uint32_t count);
    void MaterialCompSome(const ItemBase& item, int batchCount);
    void ItemsCompSome(const ItemBase& item, int batchCount);  // chips
    void GemCompSome(const ItemBase& item, int batchCount);
    bool GemCompOne(const ItemBase& item, bool refresh, bool tip);
    void GemCompAll();

    // ---- Heroes, slots, skills and gems
    // Suits, which the records call role players (heroes/CNetSysSuits.cpp).
    Rec<SGRolePlayerCS> GetRolePlayerCs() const { return rolePlayerCS; }
    const List<Rec<SGRolePlayerOneCS>>& GetAllRolePlayers() const;
    std::uint32_t GetCurrentRoleHeroID() const;
    bool GetIfOwnHero(std::uint32_t heroid) const;
    bool GetIfOwnSkin(std::uint32_t skinid) const;
    void UseSkin(std::uint32_t heroid, std::uint32_t skinid);  // whether he owns them is the caller's to test
    void UnLockHero(const Rec<ResHeroData>& hero);
    void UnLockSkin(std::uint32_t skinid);
    void CreateNewRole(std::uint32_t hero_id, const std::string& name);
    void UnLockNewRolePlayer(std::uint32_t model_id, const std::string& name);  // for diamonds
    void UnLockRolePos(int index);
    std::uint32_t GetRolePospRice(int index) const;  // diamonds; 0 when the position is open
    void ChangeRole(int index);
    void ChangeRolePlayer(int suit_index, bool showTip = false);
    void ChangeRoleName(int index, const std::string& rolename);
    void SetRolePlayerName(std::uint32_t suit_index, const std::string& name);

    // Slots (heroes/CNetSysSlots.cpp). Slots count from 1, sockets and gem places from 0.
    const List<Rec<SGRoleSlotDataCS>>& GetCurrentRoleSlotListData() const;
    bool CheckEquipIsSharedByGUID(int guid, int index) const;  // a suit other than `index` wears it
    List<ItemBase> GetOtherRolePlayerEquips(int slot) const;
    void PutOnEquip(const ItemBase& item, bool refresh = true);
    void PutOnEquipAll(const List<ItemBase>& equips);
    void LockCurrentRoleEquip(const ItemBase& data, bool locked);
    void LockBagEquip(const ItemBase& data, bool locked);
    void UpdateRoleSlotByGuid(int guid, bool resetSkills);  // the other suits' copies follow the current suit's
    void ResetCurrentSlotSkillLst(int equipSlot);
    void StrengthLevel(int slot, std::uint32_t level, bool save);  // this one counts slots from 0
    List<SGReward> GetSlotStrengCost(int slot, std::uint32_t level = 1) const;
    int RoleSlotStreng(const Rec<SGRoleSlotDataCS>& slotData, std::uint32_t level, bool refresh);  // a SlotResult
    void PutOnGem(int slot, int gemIndex, std::uint32_t putOngemId);                               // 0 takes it out

    // Skills (heroes/CNetSysSkills.cpp). Socket -1 is the main skill.
    const List<Rec<SGSkillDataOneCS>>& GetSkillBookList() const;
    std::uint32_t GetRoleUnLockedSkillLv(std::uint32_t skillid) const;
    bool CheckTakedSkillReward(std::uint32_t skillId) const;
    Rec<SGRoleSlotDataCS> GetSkillListBySlot(int slot) const;  // none for hands and legs
    int GetCurrentRoleSlotSkillIDByHole(int equipSlot, int skillHole) const;
    Rec<SGSkillDataOneCS> GetCurrentRoleUsedSkill(int equipSlot, int skillHole) const;
    List<Rec<SGSkillDetailDataCS>> GetCurrentRoleUsedSkillLst(bool containBaseAttakc, bool orderUp) const;
    static List<Rec<SGSkillDetailDataCS>> GetCurrentRoleUsedSkillLst(const Rec<SGRolePlayerOneCS>& role,
                                                                     bool containBaseAttakc, bool orderUp);
    void PutOnSkill(int equipSlot, int skillHole, std::uint32_t skillId);
    void PutOffSkill(int equipSlot, int skillHole);
    void OpenOrCloseAutoSkill(int equipSlot, bool open);
    void TakeUnlockedSkillReward(std::uint32_t skillId);
    static List<SGReward> GetSkillLvUpCost(const SGSkillDataOneCS& skill);
    static List<SGReward> GetSkillQualityUpCost(const SGSkillDataOneCS& skill);
    SkillResult SkillLvUpOne(const Rec<SGSkillDataOneCS>& one, std::uint32_t level, bool refresh, bool showtip);
    SkillResult SkillQualityUpOne(const Rec<SGSkillDataOneCS>& one, bool refresh, bool showtip);
    SkillResult SkillLvQualityReduce(const Rec<SGSkillDataOneCS>& one, bool refresh, bool showtip);
    // Both answer which skills of the slot rose: 0 is the main skill, n the one in the n-th filled socket.
    List<int> SkillLvUpAll(int itemSlot);
    List<int> SkillQualityUpAll(int itemSlot);

    // ---- Talents, titles and the monster book
    // Talents (heroes/CNetSysTalents.cpp). Links, levels and points are tested by the page.
    void SetTalentPoint();  // follows the main map
    Rec<SGTalentTreeCS> GetTalentCs() const { return talentTreeCS; }
    int GetTalentPageCount() const;
    Rec<SGTalentPageCS> GetTalentPageByIndex(int page) const;
    int GetTalentPageIndex() const;  // of the current suit
    static Rec<SGTalentOneCS> GetTalentOneCS(const Rec<SGTalentPageCS>& page, std::uint32_t id);
    bool GetIsunlock(int page, std::uint32_t id) const;
    int GetTalentUsedPoint(int page) const;
    int GetTalentLeftPoint(int page) const;
    void SetUnlockTalentOne(int page, std::uint32_t id);  // learns it
    void SetLockTalentOne(int page, std::uint32_t id);    // forgets it
    void SetLockTalentAll(int page);
    bool SetChangeTalentPage(int page);
    void ClearTalent();

    // Titles (heroes/CNetSysTitles.cpp).
    void TitleRecord(std::uint32_t id);               // grants a gift title
    void TitleRecord(TitleEnum titleEnum, int num);  // progress of a title with levels
    void TitleEggRecord(std::uint32_t id, int num);
    bool TitleLevelupOne(TitleEnum titleEnum);  // the page takes the coins
    void TheTitleWear(std::uint32_t titleId);
    Rec<SGTitleOneCS> GetTitleOne(TitleEnum titleEnum) const;
    Rec<SGTitleOneCS> GetTitleOne(std::uint32_t titleId) const;
    std::uint32_t GetTitleWearId() const;

    // The monster book (heroes/CNetSysMonsterBook.cpp). Without an index, the page is that of the current suit.
    void SetMonsterBookPoint();  // follows the main map
    Rec<SGMonsterBookCS> GetmbCs() const { return monsterBookCS; }
    const List<Rec<SGMonsterBookOneCS>>& Getmblist() const;
    void Setmblist_num(std::uint32_t chip, std::int64_t count);             // adds chips
    bool Setmbone_update(const Rec<SGMonsterBookOneCS>& one, int clip_num);  // a level for so many chips
    bool Setmbone_update(std::uint32_t id, int clip_num);                    // only takes the chips
    int GetMonsterBookTtoalPoint() const;
    int GetmbpageNum() const;
    int GetmbpageIndex() const;
    Rec<SGMonsterBookPageOneCS> Getmbpage() const;
    std::string GetmbpageName() const;
    Rec<SGMonsterBookPageOneCS> GetMonsterBookPageByIndex(int index) const;
    int GetMonsterBookUsedPoint(int pageIndex) const;
    int GetMonsterBookLeftPoint(int pageIndex) const;
    void Setmb_lock(const List<Rec<ResGroupData>>& list);  // chooses these groups
    void Setmb_NewPage();
    void Setmb_PageName(const std::string& name);
    bool Setmbpage(int page_index);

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
