#pragma once
// The authority over the player's state. It holds every save record; whoever wants to change one asks an operation
// here, which ends by queueing the records it touched. One source file for each family of operations.
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>

#include "game/core/framework/GameSys.h"
#include "game/core/framework/Notify.h"
#include "game/core/records/Disk.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/types/DateTime.h"
#include "game/player/account/AdCounter.h"
#include "game/player/account/MonthCardType.h"
#include "game/player/items/ItemKinds.h"
#include "game/player/maps/OfflineRewards.h"
#include "game/player/pets/PetRules.h"

class CNetSys;
class Backups;
class CDropTempCS;
class ItemBase;
class ItemSmeltData;
class RecordWriter;
struct ResHeroData;
struct ResItemData;
struct SGEquipBookItemCS;
struct SGMonsterBookPageOneCS;
struct SGTalentPageCS;
struct RecordFolder;
struct SGFreshPetOneCS;
struct SGGameBaseCS;
struct SGRoleOneCS;
struct SGSuitOneCS;
#define RECORD(message, field, request, operation, upload) struct SG##message;
#include "game/core/records/Records.inc"
#undef RECORD
namespace google::protobuf {
class Message;
}  // namespace google::protobuf
enum class AdType : int;
struct ActivityOneData;
struct ActivitySwapOneData;
struct ItemFortData;
struct MonthCardTerms;
struct ResMapBoxData;
struct SGAchieveOneCS;
struct SGActivityGiftOneCS;
struct SGActivitySwapOneCS;
struct SGDayOneCS;
struct SGMapBoxOneCS;
struct SGMapEffectOneCS;
struct SGMapOneCS;
struct SGMapTimeOneCS;
struct SGMonthSignOneCS;
struct SGSearchItem;
struct SGShopOneCS;
struct SGTaskCS;
struct SGTermOneCS;
struct SGWarorderOneCS;
struct SGWarorderRewardOne;
struct ShopCellData;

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
    void EndSaving();   // waits for what is under way; this run writes nothing any more

    // The start (CNetSysLoad.cpp, CNetSysInit.cpp).
    void LoadData();
    bool CheckGameerror();  // right after it; false when a record is damaged, and the player has been told
    void WriteData();       // fills what is new and queues every record
    void GameBegin();       // stamps the login
    bool InitMainDBKey();
    bool FirstGame = false, IsLogin = false, IsappError = false;
    void AppError() { IsappError = true; }
    static std::string CreateAccountID(bool backup);  // with `backup` for one who continues from another's save

    // Repairs of old saves (CNetSysOldSaves.cpp).
    Rec<SGRoleOneCS> GetRole() const;  // the current one of the legacy record
    void RerollOldEquip();             // affix values outside their range
    void ReCollectOldEquip();          // a colour and a place for each socket
    void CompleteOldEquip();           // base affixes that a piece's row got later, and its score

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
    bool IsAtHighestLevel() const;    // where experience adds nothing any more
    float GetExpShare() const;        // of what this level needs: how full its bar is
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
    void AddFakeItems(std::uint32_t id, int count);  // as a stack in the item bag, whatever the item is
    int CheckBagGuid() const;                        // a new guid
    bool CheckItemDayNum(std::uint32_t id) const;    // today's limit of the item is reached
    void AddItemDayNum(std::uint32_t id, int count, int dayMax);
    void ResetDayItemGetNum();
    int GetItemNum(std::uint32_t id) const;                // in the item bag
    std::int64_t GetNum(std::uint32_t id) const override;  // coins and diamonds too
    int GetEquipNumByID(std::uint32_t id) const;
    Rec<SGItemOneCS> GetEquipByGUID(int guid) const;  // in the equipment bag
    Rec<SGItemOneCS> GetStoredEquip(int guid) const;  // there or in the warehouse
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
    Items GetAllEquips() const;             // in bag, warehouse, book and every suit; a shared piece once for each suit
    std::unique_ptr<CDropTempCS> dropTemp;  // reached through CDropTempCS::Current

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
    static int GetBoxesAPlace(const ItemBase& box);  // how many boxes of gear may be opened for each free place
    void MaterialCompSome(const ItemBase& item, int batchCount);
    void ItemsCompSome(const ItemBase& item, int batchCount);  // chips
    void GemCompSome(const ItemBase& item, int batchCount);
    bool GemCompOne(const ItemBase& item, bool refresh, bool tip);
    void GemCompAll();
    static void DescribeItems(Class<CNetSys>& c);

    // ---- Heroes, slots, skills and gems
    // Suits, which the records call role players (heroes/CNetSysSuits.cpp).
    Rec<SGRolePlayerCS> GetRolePlayerCs() const { return rolePlayerCS; }
    const List<Rec<SGRolePlayerOneCS>>& GetAllRolePlayers() const;
    Rec<SGRolePlayerOneCS> GetRolePlayer(int index) const;
    using PlayerState::GetRolePlayer;
    std::uint32_t GetCurrentRoleHeroID() const;
    bool GetIfOwnHero(std::uint32_t heroid) const;
    bool GetIfOwnSkin(std::uint32_t skinid) const;
    void UseSkin(std::uint32_t heroid, std::uint32_t skinid);  // whether he owns them is the caller's to test
    void UnLockHero(const Rec<ResHeroData>& hero);
    void UnLockSkin(std::uint32_t skinid);
    void CreatRolePlayer(int index, std::uint32_t hero_id, const std::string& name);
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
    Rec<SGRoleSlotDataCS> GetSlotWearing(int guid) const;      // of the current suit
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

    // Skills (heroes/CNetSysSkills.cpp). A socket may also be `mainSocket`.
    void UnlockSkillBook(std::uint32_t skillId);
    static bool CheckSlotCanPutSkill(ItemSlot slot);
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
    SkillResult SkillLvUpOne(const Rec<SGSkillDataOneCS>& one, std::uint32_t level, bool refresh, bool showtip);
    SkillResult SkillQualityUpOne(const Rec<SGSkillDataOneCS>& one, bool refresh, bool showtip);
    SkillResult SkillLvQualityReduce(const Rec<SGSkillDataOneCS>& one, bool refresh, bool showtip);
    // Both answer which skills of the slot rose: 0 is the main skill, n the one in the n-th filled socket.
    List<int> SkillLvUpAll(int itemSlot);
    List<int> SkillQualityUpAll(int itemSlot);

    // ---- Talents, titles and the monster book
    // Talents (heroes/CNetSysTalents.cpp). Links, levels and points are tested by the page.
    static constexpr std::uint32_t rootTalent = 1001;  // every page holds it, for no point
    void SetTalentPoint();                             // follows the main map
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
    void SetNewTalentPage();
    bool SetChangeTalentPage(int page);
    void ClearTalent();

    // Titles (heroes/CNetSysTitles.cpp).
    void TitleRecord(std::uint32_t id);              // grants a gift title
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
    void Setmblist_num(std::uint32_t chip, std::int64_t count);              // adds chips
    bool Setmbone_update(const Rec<SGMonsterBookOneCS>& one, int clip_num);  // a level for so many chips
    bool Setmbone_update(std::uint32_t id, int clip_num);                    // only takes the chips
    int GetMonsterBookTtoalPoint() const;
    int GetmbpageNum() const;
    int GetmbpageIndex() const;
    Rec<SGMonsterBookPageOneCS> Getmbpage() const;
    std::string GetmbpageName() const;
    Rec<SGMonsterBookPageOneCS> GetMonsterBookPageByIndex(int index) const;
    int GetMonsterBookUsedPoint(int pageIndex) const;
    void Setmb_lock(const List<Rec<ResGroupData>>& list);  // chooses these groups
    void Setmb_NewPage();
    void Setmb_PageName(const std::string& name);
    bool Setmbpage(int page_index);
    static void DescribeHeroes(Class<CNetSys>& c);

    // ---- Pets
    // `uid` is the number of one owned pet (SGPetOneCS::id), `petid` a species. A refusal is told to the player, unless
    // the pet or the index does not exist. Limits, costs and returns are PetRules.
    static void DescribePets(Class<CNetSys>& c);

    // New pets and the three offers (pets/CNetSysPetRecruit.cpp).
    static Rec<SGPetOneCS> GetNewPetOneCS();                     // of any species; not stored
    static Rec<SGPetOneCS> GetTopPetOneCS(std::uint32_t petid);  // of that species, for 0 of any top one
    static Rec<SGFreshPetOneCS> GetNewFreshPetOneCS();
    static Rec<SGFreshPetOneCS> GetTopQualityPetOneCS(std::uint32_t petid);
    static std::int64_t GenerateIntId();
    void FreshPetRecruitPoolOnly();  // queues no save
    void FreshPetRecruitPool(bool isAdFresh, std::uint32_t itemId, int costNum);
    void RecruitPet(int index);
    const List<Rec<SGFreshPetOneCS>>& GetRecruitPets() const;
    Rec<SGFreshPetOneCS> GetRecruitPetByIndex(int index) const;
    void AddUnlockPetPool(std::uint32_t petid);
    bool PetUnlock(std::uint32_t petid) const;  // he has or had one
    const List<std::uint32_t>& GetUnlockPetids() const;
    int PetNotTopRefreshNum() const;
    std::uint32_t GetMustPetId() const;
    void MustPet(std::uint32_t petid, std::function<void()> callback = {});  // of every seventh top offer; 0: none
    void GMWINResetPetPool();

    // Levels and stars (pets/CNetSysPetGrowth.cpp). An empty answer is a refusal.
    Rec<PetGrowth> PetLevelup(std::int64_t uid);
    void PetResetLv(std::int64_t uid);
    // Feeds `add` to `origin` and grants the returns unseen. The page raises E_Pet when it has shown them.
    Rec<PetGrowth> PetStarup(std::int64_t origin, std::int64_t add);
    static List<int> PetStarupChoices(const SGPetOneCS& pet);  // 1: a talent can open, 2: one can rise
    static List<int> GetPetUnMaxTalentIndex(const SGPetOneCS& pet);
    static bool FullTalentFullLevel(const SGPetOneCS& pet);
    PetList GetStarupMaterialPet(std::int64_t uid) const;
    bool PetStarupAsMaterialInvalid(std::int64_t uid) const;  // true for one that MAY be fed: it is not deployed
    void PetExile(std::int64_t uid, std::function<void()> callback = {});

    // Talents, awakening and skins (pets/CNetSysPetTalents.cpp).
    static int GetPetTalentLevel(const SGPetOneCS& pet, std::uint32_t talentid);
    void AddPetTalentPage(std::int64_t uid);  // asks first
    void ChangePetTalentPage(std::int64_t uid, int targetIndex);
    // Draws a talent for each of `refreshed` and takes the stones; the pet changes only with RefiningResultKeep.
    std::optional<PetTalents> PetRefining(std::int64_t uid, List<std::uint32_t> locked, List<std::uint32_t> refreshed,
                                          int costNum);
    void RefiningResultKeep(std::int64_t uid, List<std::uint32_t> refreshed, PetTalents result,
                            std::function<void()> callback = {});
    void PetAwaken(std::int64_t uid);
    void ChangeSkin(std::int64_t uid, int skinIndex);

    // Places, bonuses, connections and red dots (pets/CNetSysPetPlaces.cpp). `index` 0 is the main pet's place, 1 and 2
    // are the assists'; `pos` names the same places as 10, 9 and 8.
    const PetList& GetPets() const;
    Rec<SGPetOneCS> GetPetByUniqueID(std::int64_t uid) const;
    Rec<SGPetOneCS> GetTopPetByPetid(std::uint32_t petid) const;  // his best of the species
    Rec<SGPetOneCS> GetPosPet(int pos) const;
    std::int64_t GetPetPosId(int pos) const;  // 0 for an empty place
    Rec<SGPetOneCS> GetPetMain() const { return GetDeployPet(0); }
    std::int64_t GetPetMainId() const { return GetDeployId(0); }
    Rec<SGPetOneCS> GetDeployPet(int index) const;
    std::int64_t GetDeployId(int index) const;
    int GetPetDeployIndex(std::int64_t uid) const;  // -1 when it has no place
    static bool PetFighting(int pos);
    PetList GetFightPetQueue() const;  // in the order of their places
    Rec<SGSkillDataOneCS> GetPetMainSkillData(std::uint32_t skillId) const;
    void PetFightComeIn(int targetIndex, std::int64_t uid);     // the occupant gets the place that the pet had, if any
    void SetPetDeployValue(int deployIndex, std::int64_t uid);  // queues no save
    PetGroups PetSplit() const;
    List<SGKeyValue> PetAdd() const override;
    List<SGKeyValue> GetPetInHerit(std::int64_t uid) const;  // base property and the percentage of the hero's
    List<SGKeyValue> GetMainPetInHerit() const;
    void GetPetConnRewards(int index);  // claims those of this row of PetRules::resPetConns
    bool PetConnComplete(const ResPetConnData& connection) const;
    bool PetConnRewardGetted(std::uint32_t connid) const;
    bool PetLvupRed(std::int64_t uid) const;
    bool PetStarupRed(std::int64_t uid) const;
    bool PetRefiningRed(std::int64_t uid) const;
    bool PetAwakenRed(std::int64_t uid) const;
    bool PetRed(std::int64_t uid) const;  // any of the four
    bool PetLstred() const;               // of any pet
    bool PetRecruitRed() const;
    bool PetrelationRed() const;
    bool PetRed() const;  // any of the three

    // ---- The account: cards, counters, online time and recharge
    // Month cards and the allowances that they raise (CNetSysCards.cpp). An end that was never set reads as now.
    void BuyMonthCard(MonthCardType type);
    MonthCardType GetAdMonthCardType() const;  // the best one that runs
    MonthCardType CheckHasAdMonthCard() const { return GetAdMonthCardType(); }
    bool CheckIsNoAd() const;
    const MonthCardTerms* GetCardInForce() const;  // the best card while he is free of videos, else null
    bool UseAdCardDayNum();                        // one of the day's skips in place of a video
    int GetMonthCardFreeNum() const;
    DateTime GetNoAdEndTime() const;
    DateTime GetAdCardEndTimeOne() const;
    DateTime GetAdCardEndTimeTwo() const;
    DateTime GetAdCardEndTimeThree() const;
    void ResetAdMonthCardDayNum();
    void ResetAdMonthCardMapHost();
    void ResetHomeHostCount();
    void ResetOfflineHostDayCount(bool buyCard);  // `buyCard` adds the card's bonus to what is left today
    void ResetOnlineHostDayCount(bool buyCard);
    int GetMaxOfflineTime() const;  // minutes away that are paid
    bool CheckOverMaxTime() const;  // they cannot be raised any more
    void AddOfflineMaxTime();
    int GetAddedOfflineTimeNum() const;

    // Videos (CNetSysAdCounters.cpp). A change never leaves a counter below 0.
    int GetAdCounter(AdCounter counter) const;
    void ChangeAdCounter(AdCounter counter, int num);
    void ResetAdCounter(AdCounter counter, int daynum, bool save);
    void ChangeAdNumOffset(int offset, int set);  // starts again at `set` when it comes to exactly 0
    void SetDayAdclickNum();
    void ResetAdClickLimit();
    int GetDayAdclickNum() const;
    void SetAdCDAndCount();       // starts the pause between two videos
    int GetAdCDLastTime() const;  // seconds; below 0 once it is over
    std::int64_t GetAdLastDieTime() const;
    std::int64_t GetASpawnInterval() const;
    void SetAdBuffEndTime(AdBuffTypeEnum type, std::uint32_t buffId, DateTime endTime);
    void ClearAdBuff(AdBuffTypeEnum type, std::uint32_t buffId);

    // Time online and away (CNetSysOnline.cpp). Lengths are minutes; a 64-bit time is a stored date.
    void SetOnlineToday(std::uint32_t oneMinute);  // so many more were played
    void ResetOnline();                            // the counters of the day
    std::uint32_t GetOnlineToday() const;
    std::uint32_t GetOnlineTotal() const;
    void SetOnlineReward();
    void SetOnlineTotalReward();
    void SetOfflineTime();  // he was seen just now
    std::int64_t GetLastOnlineTime() const;
    void SetHangupRecordTime();  // the reward for the time away was taken just now
    std::int64_t GetHangupRecordTime() const;
    DateTime GetFirstTime() const;
    void GameloginOK(DateTime loginTime);
    void SetOpcfg(std::uint32_t cfg);
    void RebornByAd();
    void ResetRebornAd();

    // Switches, searches, companions and other small things (CNetSysAccount.cpp).
    void OpenOrCloseMusic(bool open);
    void OpenOrCloseSound(bool open);
    bool GetMusicOnOff() const;
    bool GetSoundOnOff() const;
    void AddSearchItem(const std::string& words);
    const List<Rec<SGSearchItem>>& Geteywords() const;  // oldest first
    void ChangePet();                                   // the next of the account's old list of pets
    void ChangePet(std::uint32_t petIndex);
    std::uint32_t GetCurrentPet() const;
    bool CheckHasPet(std::uint32_t petId) const;  // in that list
    void AddPet(std::uint32_t petId);
    bool AddPetByID(std::uint32_t petid);  // a new one into the pool
    void ChangeFollow(std::uint32_t follower);
    void ChangeLeave(std::uint32_t follower);
    void ChangeWing(std::uint32_t wingId);
    void AddCurseData(std::uint32_t id);  // its description was seen
    bool GetCurseData(std::uint32_t id) const;
    void SetDeadCount();  // one more
    void RefreshDeadCount();
    void SetRealName(bool adult, bool check);
    bool GetIsAdult() const;
    bool GetHasCheckRealName() const;
    std::int64_t GetLastFileCopyTime() const;

    // Purchases and their two totals, of the dated activity and for good (CNetSysRecharge.cpp). Steps and packs are
    // named by their amount. Nothing is charged.
    void CheckInitRecharge();
    void CheckInitForeverRecharge();
    void InitRecharge();
    void InitForeverRecharge();
    void RechargeMoneyAdd(float num);
    void ForeverRechargeMoneyAdd(float num);
    void RecordMoneyAdd(float num);  // to both
    bool IsRechargeOver() const;
    DateTime GetRechargeStartTime() const;
    DateTime GetRechargeEndTime() const;
    std::int64_t GetRechargeLeftTime() const;  // ticks
    void RechargeTakeItem(float condition);
    void ForeverRechargeTakeItem(float condition);
    void RechargeTime10DaysLeftMove();
    void BuyDiamondCallBack(float money);
    void RecordPrivilegeCardMoney(MonthCardType type);
    void BuyPrivilege(MonthCardType type);
    static void DescribeAccount(Class<CNetSys>& c);

    // ---- Maps and hosting
    // Where the hero is and how far he has come (CNetSysMaps.cpp).
    void SetMainMap(std::uint32_t mapId);  // and he goes to the offline map
    int GetMainMapChapterTalentPoint() const;
    std::uint32_t GetCurMapId() const;  // the one he is on or enters next
    const List<Rec<SGKeyValue>>& GetCurMapAffix() const;
    void CopyToCurMap(const SGMapOneCS& map);  // queues no save, nor does FirstSetMap
    void FirstSetMap();
    void SetPlayMapEnter(std::uint32_t mapId, List<Rec<SGKeyValue>> affixes = {});
    void SetMapWave(std::uint32_t mapId);  // the next one begins
    void SetExitMap(std::uint32_t mapId, bool success);
    // In the endless tower the id is the layer, and a new one pays the first-pass reward of the loaded map.
    void SetMapComplete(std::uint32_t id, MapTypeEnum type, std::uint32_t seconds);
    std::uint32_t GetMapCompleteTime(std::uint32_t id, MapTypeEnum type) const;
    Rec<SGMapTimeOneCS> GetEndMapOneCs(std::uint32_t id, MapTypeEnum type) const;
    void SetEndlessTower(std::uint32_t layer);
    void SetMapBeginTime();
    void RecordGuidID(std::uint32_t step);  // of the guide
    bool GuildIsDone(std::uint32_t step) const;
    void ResetVersion0_5_53();  // puts the offline maps of old saves right

    // The offline map, to which he returns between the others (CNetSysMaps.cpp).
    OfflineRewards offlineRewards;
    Rec<SGMapOneCS> GetCurOffMap() const;  // the chosen one, else that of the main line
    std::uint32_t GetOfflineMap();         // chooses one when there is none
    bool IsInOffMap(std::uint32_t mapId) const;
    void SetOffMap(std::uint32_t mapId);
    void ExitOffMap();
    void SetMapEffect(std::uint32_t mapId, std::uint32_t killsPerMinute);  // the best one stays, the best map is chosen
    Rec<SGMapEffectOneCS> GetMapEffect(std::uint32_t mapId) const;
    std::uint32_t GetMapEffectNum(std::uint32_t mapId) const;

    // Boxes of the loaded map (CNetSysBoxes.cpp). Without the box, its row or the stones nothing happens.
    Rec<SGMapBoxOneCS> GetMapBox(int uid) const;
    Rec<SGMapBoxOneCS> SetMapBox(int uid, std::uint32_t boxId);
    void BoxChaos(int uid, std::uint32_t boxId, const ItemBase& stone);
    void BoxTouch(int uid, const ResMapBoxData& box, const ItemBase& stone);
    void BoxTouch(int uid, std::uint32_t boxId, const ItemBase& stone);
    void BoxQualityUp(std::uint32_t stoneId, std::int64_t count, int uid, std::uint32_t boxId);
    void BoxRecast(int uid, std::uint32_t boxId);
    void ClearMapBox(int uid);
    void ClearMapBoxAll();

    // Map items that are opened and not yet entered (CNetSysOpenedMaps.cpp).
    Rec<SGMapOneCS> GetAlienMapOne(std::uint32_t mapId) const;
    Rec<SGMapOneCS> GetMapDataByID(std::uint32_t mapId) const;                  // in whatever quality
    const List<Rec<SGKeyValue>>& GetAlienMapAffixs(std::uint32_t mapId) const;  // empty when it is not opened
    Rec<SGKeyValue> GetmapAffix(std::uint32_t mapId, std::uint32_t affixId) const;
    void SetMapAffixs(std::uint32_t mapId, std::uint32_t nextMapId, List<Rec<SGKeyValue>> affixes, int quality);
    void MapAffixsAdd(std::uint32_t mapId, Rec<SGKeyValue> affix);
    void CleanMapAffixs(std::uint32_t mapId);
    void AddFogImpact(std::uint32_t mapId);
    int GetFogImpact(std::uint32_t mapId) const;  // -1 without fog, else its steps

    // The boss of the day (CNetSysBossArea.cpp).
    void ResetBossAreaData();
    std::uint32_t GetBossAreaBossMap() const;
    int GetBossAreaFreeNum() const;
    void SetBossAreaFreeNum();  // one is used
    void AddBossAreaFreeNum();
    int GetBossAreaExtraNum() const;
    void SetBossAreaExtraNum();  // one more was used
    std::uint64_t GetBossAreaTodayMaxDmg() const;
    void SetBossAreaMaxDmg(std::uint64_t damage);
    int GetBossAreaTodayMaxBox() const;
    void SetBossAreaMaxBox(int count);

    // Hosting: map items that play themselves (CNetSysHosting.cpp). A line is an item, its count and its quality. What
    // the bag does not hold cannot be handed over.
    using MapLines = List<Rec<SGKeyValue>>;
    void ResetOfflineHost();  // as in a new save, with both budgets of the day
    void StartOfflineHostMaps(MapLines white, MapLines green, MapLines blue, MapLines pink);
    void WatchOfflineHostAd();
    void EndOfflineHost();
    // Plays as many of the maps as the minutes pay for, and answers the minutes left.
    static int CalOfflineHostRewards(int minutes, List<SGReward>& rewards, MapLines& used, const MapLines& maps,
                                     int minutesEach);
    static void DeleteOfflineMaterials(const MapLines& maps, const MapLines& used);
    void TakeOutOfflineHostRewards();
    const MapLines& GetOfflineHostMaps(int quality) const;
    const List<Rec<SGKeyValue>>& GetOfflineHostRewards() const;
    bool GetHasOfflineHostRewards() const;
    bool GetInOfflineHost() const;
    bool GetEndOfflineHost() const;
    int GetOfflineLastMinutes() const;
    std::int64_t GetInOfflineLastDieTime() const;           // stored date of the start
    std::uint32_t GetInOfflineSpawnTime() const;            // minutes from the start to the end
    void AddOnlineHostMaps(MapLines added, MapLines kept);  // the kept ones have left the bag before
    void CleanOnlineHostMaps();
    void ReduceOnlineMap(std::uint32_t itemId);
    void ReduceOnlineTime(bool save);  // by a second
    void SaveOnlineTime() { LocalSaveEnrollRefreshCS(); }
    void WatchOnlineHostAd();
    const MapLines& GetOnlineHostMaps() const;
    int GetOnlineHostOwnMaps(std::uint32_t itemId) const;
    int GetOnlineLastSeconds() const;
    int GetOnlineLastMinutes() const;
    void AddHomeHostCount(int count);
    void ReduceHomeHostCount(std::uint32_t ticketId);
    int GetLastMapHostNum() const;  // runs left today at home

    std::uint32_t GetSceneMapId() const override;
    Yield GetBestYield() const override;
    static void DescribeMaps(Class<CNetSys>& c);

    // ---- Tasks, achievements and sign-in
    // Goals (CNetSysGoals.cpp). Whatever counts towards one is told to ReportProgress, which knows whether
    // achievements, the day's tasks or the events hear of that kind. Only E_Chapter names a map.
    void ReportProgress(AchieveEnum kind, int count = 1, std::uint32_t mapId = 0);
    void TriggerAchieve(AchieveEnum kind, std::uint32_t id, int count);
    void TriggerDaily(AchieveEnum kind, std::uint32_t id, int count, bool notify);
    static Rec<SGAchieveOneCS> SetAchieve(List<Rec<SGAchieveOneCS>>& list, AchieveEnum kind, std::uint32_t id,
                                          int count);
    Rec<SGAchieveOneCS> GetAchieveOne(AchieveEnum kind, bool daily) const;
    static Rec<SGAchieveOneCS> GetAchieveOne(const List<Rec<SGAchieveOneCS>>& list, AchieveEnum kind, std::uint32_t id);
    // False when it was claimed before. After true the caller grants an achievement's reward.
    bool AchieveComplete(std::uint32_t rowId, bool daily);
    const List<std::uint32_t>& GetAchieveCompleteList(bool daily) const;
    void TakeDailyScoreReward(std::uint32_t box);  // 0 to 4
    std::uint32_t GetDailyScore() const;
    const List<std::uint32_t>& GetDailyTakeRewards() const;
    void ResetDaily();

    // The story's tasks, and the log of notable operations (CNetSysTasks.cpp).
    void SetCurrentTask(std::uint32_t taskId);
    void SetTaskProgress(const Rec<SGTaskCS>& task,
                         std::uint32_t taskId);  // fills it from the row, with nothing reached
    // Raises the first condition with that target in every held task; answers the tasks that have one.
    List<std::uint32_t> AddTaskProgress(std::uint32_t targetId, std::uint32_t count);
    void CompleteTask(std::uint32_t taskId);
    Rec<SGTaskCS> GetTaskCS(std::uint32_t taskId) const;
    bool IsContainTask(std::uint32_t taskId) const;
    std::uint32_t GetLastTaskId() const;  // the last one finished
    std::uint32_t GetMainTaskId() const;
    bool IsHasTask() const;  // now or ever
    bool IsContainTaskProgressPropId(std::uint32_t targetId) const;
    void Record(std::uint32_t op, const std::string& message);
    std::string GetRecordStr() const;  // newest first

    // The sign-in calendar (CNetSysSignIn.cpp).
    void CreateNewMonth(DateTime nowDay, std::uint32_t order);
    bool CheckHasNone() const;     // a day has come and is not signed
    bool CheckInSignDays() const;  // its 30 days are running
    void ReStartNewMonth();
    void MonthSignDay(std::uint32_t index, bool grant);
    void TakeSignTotalReward(std::uint32_t milestone, const ItemBase& reward);
    const List<Rec<SGMonthSignOneCS>>& GetSignRewards() const;
    std::uint32_t GetSignDays() const;
    bool CheckhasTakeReward(std::uint32_t milestone) const;

    // Welfare, free boxes, the year monster's maps and the first seven days (CNetSysWelfare.cpp).
    void ResetOnlineWelfare();
    void ResetAdWelfare();
    bool TakeOnlineWelfare(int index);  // false when it was taken today
    bool TakeAdWelfare(int index);
    bool HasTakeOnlineWelfare(int index) const;
    bool HasTakeAdWelfare(int index) const;
    void SetEnrollRefresh(std::uint32_t type);  // the free box 1 to 3 was opened
    void ReduceTimeInterval();                  // of every box, by two hours
    void SetYearmaps(List<std::uint32_t> maps);
    void ClearYearmap(std::uint32_t mapId);
    const List<std::uint32_t>& GetYearmaps() const;
    void SetBeginActivity7Day(bool force);
    void SetActivity7Day(int day);
    int GetActivity7DaysHadGetTotalDays() const;
    int GetActivity7DaysPassedDays() const;  // 1 on the first day
    bool CheckActivity7DaysOne(int day) const;
    std::string GetActivity7DaysLastTime() const;
    static void DescribeGoals(Class<CNetSys>& c);

    // ---- Shops
    // The shop and the merchant, who is called "deal" (CNetSysShops.cpp).
    void ResetShopData();
    void ResetDealData();
    void AutoRefreshShop();  // when one of the three hours of the day has passed since the last time
    void AutoRefreshDeal();
    void GenerateShopData(bool free, bool useRefresh);
    void GenerateDealData(bool free, bool useRefresh);
    bool BuyShopItem(const ShopCellData& good, int units, bool byAd);
    bool BuyDealItem(const ShopCellData& good, int units);
    const List<Rec<SGShopOneCS>>& GetShopData() const;
    const List<Rec<SGShopOneCS>>& GetDealData();  // the first call ever draws them
    std::uint32_t GetLastRefreshNum() const;      // paid refreshes left
    std::uint32_t GetLastRefreshDealNum() const;

    // The forge's daily stock of materials and map items (CNetSysFort.cpp).
    void FillSmeltLists();
    bool BuyFortItem(const ItemFortData& offer, int pieces);
    bool BuyFortMap(const ItemFortData& offer, int pieces);  // each may come in a better quality
    void ResetFortItem();                                    // for diamonds
    void ResetFortMap();
    std::int64_t GetItemFortNum(std::uint32_t itemId, int stage) const;
    std::int64_t GetMapFortNum(std::uint32_t itemId, int stage) const;
    std::int64_t GetItemFortDayLast() const;  // the price of the next restock, despite the name
    std::int64_t GetMapFortDayLast() const;

    // Packs that can be bought once until a start on a later day (CNetSysDateGifts.cpp).
    void CheckInitWeekGift();
    void CheckInitDayGift();
    void InitWeekGift();
    void InitDayGift();
    void FreshWeekGift();
    void FreshDayGift();
    std::int64_t GetWhichWeek() const;  // days since 2000-01-01, despite the name
    void BuyWeekGift(float price);
    void BuyDayGift(float price);
    static void DescribeShops(Class<CNetSys>& c);

    // ---- Events
    // Gift and exchange activities, which the remote schedule opens (CNetSysActivities.cpp).
    void RefreshGiftActivitys();  // by the whole schedule
    void RefreshSwapActivitys();
    void RefreshGiftActivity(const std::string& entry);              // "number|start|end|disappear"
    void RefreshActivitySwap(const std::string& entry);              // "number|start|end"
    void TakeActivityGift(const ActivityOneData& gift, bool plain);  // else after a video
    void TakeActivitySwap(std::uint32_t version, const ActivitySwapOneData& exchange);
    void AddGiftActivityDiamondCost(std::int64_t diamonds);
    void ResetTotalDiamondCost();
    bool CheckIsInActivity(std::int64_t start, std::int64_t end) const;  // stored dates
    bool CheckIsInSwapActivity(std::uint32_t version) const override;
    Rec<SGActivityGiftOneCS> GetActivityGiftData(std::uint32_t version) const;
    Rec<SGActivitySwapOneCS> GetSwapActivity(std::uint32_t version) const;
    const List<Rec<SGActivityGiftOneCS>>& GetActivityGiftDatas() const;
    const List<Rec<SGActivitySwapOneCS>>& GetActivitySwapDatas() const;
    std::int64_t GetGiftTotalCostNum(std::uint32_t version) const;

    // The newcomer's event and the festival: days of tasks, here called terms (CNetSysFestivals.cpp).
    void TriggerTerm(AchieveEnum kind, int amount, std::uint32_t mapId);
    static void _UpdateTerms(const List<Rec<SGDayOneCS>>& days, AchieveEnum kind, int amount, std::uint32_t mapId);
    static void _UpdateTerm(const Rec<SGTermOneCS>& term, AchieveEnum kind, int amount, std::uint32_t mapId);
    static bool VerifyDateIn(const std::string& dates, const std::string& date);  // "#" between the dates
    static int GetDayCount(std::int64_t since);                                   // a stored date
    void CheckInitNewbie();
    void CheckInitFestival();
    void InitNewbie();
    void InitFestival();
    const List<Rec<SGDayOneCS>>& GetNewbieDays() const;
    const List<Rec<SGDayOneCS>>& GetFestivalDays() const;
    int GetNewbieScore() const;
    int GetFestivalScore() const;
    const List<int>& GetNewbieTaked() const;  // score steps
    const List<int>& GetFestivalTaked() const;
    int NewbieWhichDay() const;  // 0 on the first
    int FestivalWhichDay() const;
    DateTime GetNewbieStartTime() const;
    DateTime GetFestivalStartTime() const;
    DateTime GetNewbieEndTime() const;
    DateTime GetFestivalEndTime() const;
    bool IsNewbieOver() const;
    bool IsFestivalOver() const;
    bool IsFestivalStart() const;
    bool IsInFestival() const;
    std::int64_t GetNewBieLeftTime() const;  // ticks
    // Each pays once. Whether it is reached is the page's to test.
    void TakeNewbieDayItermReward(std::uint32_t termId);
    void TakeFestivalDayItermReward(std::uint32_t termId);
    void TakeNewbieScoreReward(int index);
    void TakeFestivalScoreReward(int index);

    // The three war orders: tracks of rewards with a part that is bought (CNetSysWarOrders.cpp). A track is named by
    // its number, a step by its threshold.
    void CheckInitWarorder(std::uint32_t track);
    void InitWarorder(std::uint32_t track);
    void WoContinueAdd(std::uint32_t track);  // the steps that the table has gained
    void BuyWo(std::uint32_t track);
    void BuyWoCallback(std::uint32_t track);
    Rec<SGWarorderRewardOne> GetWoStep(std::uint32_t track, float threshold) const;
    void TakeWoReward(std::uint32_t track, float threshold);
    void Wo10DayLeftMove(std::uint32_t track);
    bool WoStat(std::uint32_t track) const;        // it is bought
    float WoCondition(std::uint32_t track) const;  // its progress
    Rec<SGWarorderOneCS> GetWoSGOne(std::uint32_t track) const;
    static bool IsWoHasDatetimeLimit(const SGWarorderOneCS& order);
    static bool IsWoOver(const SGWarorderOneCS& order);
    static std::int64_t GetWoLeftTime(const SGWarorderOneCS& order);  // ticks
    bool IsthisWoShow(std::uint32_t track) const;
    void WoLevelChangeRecord();
    void WoActiveChangeRecord(int points);
    void WoPetChangeRecord(int count);  // runs in the endless tower
    static void DescribeEvents(Class<CNetSys>& c);

    // ---- What the rules ask (PlayerState)
    std::uint32_t GetLevel() const override;
    int GetVersionMonsterLimit() const override;
    bool IsRanked() const override { return false; }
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
    void CommitQueued();
    void AddToSet(const RecordRow& row, std::function<void(bool worked)> done);
    void Wrote(const RecordRow& row, bool worked);
    Routine TryAgain();

    void Load(const RecordRow& row);
    void TakeEntryKey();
    void TakePlayerId();
    bool HasLostRecord() const;
    bool AddAbsent();
    void Prepare(std::initializer_list<GameMsgID> requests);
    static void MakeHeader(SGGameBaseCS& header);

    void InitSettingData();
    void InitGameCfg();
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
    void UnlockFirstSkills();
    void CarryOverRole();
    void CarryOverSuit(const SGSuitOneCS& suit, int index);
    void PetsChanged();  // queues their save and their notice
    void BuyPetTalentPage(std::int64_t uid, int number);
    void PetSysOld2New();
    void InitPetCS();

    std::unique_ptr<RecordWriter> m_writer;
    std::set<std::string_view> m_damaged;  // records whose file must not be written over
    std::set<std::string_view> m_unsaved;  // records that the disk refused; they are tried again
    Routine m_retry;
    std::set<std::string_view> m_absent;  // records that have no file yet
    bool m_modified = false;
    bool m_keyLost = false;  // records lie in the folder, but no key at hand gives their names
    bool m_closed = false;   // a restored save waits for the next start, or none: nothing may be written any more
};

// The authority of the running game. Throws before the root has created it.
inline CNetSys& Net() { return *CNetSys::Instance(); }
