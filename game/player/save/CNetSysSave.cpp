#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/records/RecordWriter.h"
#include "game/core/records/WireWriter.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/items/CDropTempCS.h"
#include "schema/records/account.pb.h"
#include "schema/records/activities.pb.h"
#include "schema/records/heroes.pb.h"
#include "schema/records/items.pb.h"
#include "schema/records/maps.pb.h"
#include "schema/records/settings.pb.h"
#include "twins/SGUtils.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/heroes.h"
#include "twins/items.h"
#include "twins/maps.h"
#include "twins/settings.h"

using google::protobuf::Message;

namespace {
constexpr int unsavedText = 400101;
constexpr double retrySeconds = 5;
constexpr int triesBetweenNotices = 12;  // a minute

template <class M, auto field>
RecordRow Bind(std::string_view name, GameMsgID request, int uploadId) {
    return {
        name,
        request,
        uploadId,
        [](const CNetSys& from) { return from.*field ? (from.*field)->baseCS : Rec<SGGameBaseCS>(); },
        [](const CNetSys& from) { return WireWriter::Encode(*(from.*field)); },
        [](CNetSys& into, const Message& message) { into.*field = SGUtils::ToSafe(static_cast<const M&>(message)); }};
}

Disk& GetDisk() {
    static Disk real;
    return CNetSys::disk ? *CNetSys::disk : real;
}

const RecordRow& RowOf(std::string_view name) {
    const auto rows = CNetSys::GetRecords();
    return *std::find_if(rows.begin(), rows.end(), [&](const RecordRow& row) { return row.name == name; });
}
}  // namespace

DESCRIBED(CNetSys);

Disk* CNetSys::disk = nullptr;

CNetSys::CNetSys() = default;
CNetSys::~CNetSys() = default;

std::span<const RecordRow> CNetSys::GetRecords() {
    static const RecordRow rows[] = {
#define RECORD(message, field, request, operation, upload) \
    Bind<Pb::message, &CNetSys::field>(#message, GameMsgID::request, upload),
#include "game/core/records/Records.inc"
#undef RECORD
    };
    return rows;
}

void CNetSys::SysAwake() {
    GameSys::SysAwake();
    m_writer = std::make_unique<RecordWriter>(GetDisk());
    // Before the start asks whether there is a save.
    GetBackups().FinishRestore(AssetPath::gameDBPath(), AssetPath::gameDBPathCache());
    if (RecordSet::IsUnfinished(AssetPath::gameDBPathCache())) {
        Preferences::Reload();  // the title has read them, and the set may bring newer ones
        RecordSet::Finish(GetDisk(), AssetPath::gameDBPathCache());
    }
    PlayerState::SetCurrent(this);
    // The first request of a step takes all others along: what one action changed is one set.
    for (const RecordRow& row : GetRecords())
        Notify::Event::Register(row.request, this, [this, &row] {
            AddToSet(row, {});
            CommitQueued();
        });
    Notify::Event::Register(GameMsgID::E_CSBag, this, [this] {
        LocalSaveBagData();
        CommitQueued();
    });
    FrameLoop::OnQuit([self = Ref<CNetSys>(this)] {
        if (self) self->SaveQueued();
    });
}

// What the disk has refused is not tried once more: another save may lie in the folder by now.
void CNetSys::EndSaving() {
    m_closed = true;
    if (m_writer) m_writer->Finish();
}

void CNetSys::Destroyed() {
    SaveQueued();
    PlayerState::SetCurrent(nullptr);
    StopListening(this);
}

RecordFolder CNetSys::SaveFolder() const {
    return {AssetPath::gameDBPath(), "", AccountMag::Instance()->EntryKey(), Settings::Text("records.key")};
}
Backups CNetSys::GetBackups() {
    return Backups(AssetPath::gameDBPathBackUp(), Settings::Text("records.key"), GetDisk());
}
RecordFolder CNetSys::CacheFolder() const { return SaveFolder().In(AssetPath::gameDBPathCache(), "_cache"); }

// Adds the record as it is now to the set that CommitQueued commits.
void CNetSys::AddToSet(const RecordRow& row, std::function<void(bool)> done) {
    Notify::Event::TakeQueued(row.request);
    const Rec<SGGameBaseCS> header = row.header(*this);
    if (!header) return Log::Error("{0} was to be saved before it was loaded", row.name);
    if (m_closed) return;
    if (row.request == GameMsgID::E_CSGameCfg && !AddAbsent()) return Wrote(row, false);
    if (header->key.empty()) MakeHeader(*header);  // an old save's migration fills records that it did not have
    header->cache_time = Now().ToBinary();
    header->file_version = Device::GetVersion();
    header->package_name = Device::GetIdentifier();

    header->md5.clear();
    std::string bytes = row.encode(*this);
    if (row.name != mainKeyRecord) {
        header->md5 = RecordCodec::GetDataMD5(bytes, header->key);
        bytes = row.encode(*this);
    }
    const bool keepOld = m_damaged.erase(row.name) > 0;
    m_absent.erase(row.name);
    m_writer->Add({std::string(row.name), SaveFolder().FileOf(row.name), CacheFolder().FileOf(row.name),
                   std::move(bytes), keepOld},
                  [self = Ref<CNetSys>(this), &row, done = std::move(done)](bool worked) {
                      if (done) done(worked);
                      FrameLoop::Post([=, &row] {
                          if (self) self->Wrote(row, worked);
                      });
                  });
}

// Adds the records that have no file yet to the set, and answers whether those were all. Until they are, the game
// configuration waits: it tells the next start that a record without a file was lost.
bool CNetSys::AddAbsent() {
    m_absent.erase("GameCfgCS");
    for (std::string_view name : std::set(m_absent))
        if (!RowOf(name).header(*this)->key.empty()) AddToSet(RowOf(name), {});
    return m_absent.empty();
}

// A refused record is written again, as it then is, until the disk takes it. The player may look away when it begins,
// so he is told once a minute for as long as it lasts.
void CNetSys::Wrote(const RecordRow& row, bool worked) {
    if (worked) {
        m_unsaved.erase(row.name);
        return;
    }
    if (m_unsaved.empty()) MessageTipSys::ShowMessage(unsavedText);
    m_unsaved.insert(row.name);
    if (!m_retry.IsRunning()) m_retry = TryAgain();
}

Routine CNetSys::TryAgain() {
    for (int tries = 1; !m_unsaved.empty(); ++tries) {
        co_await RealSeconds(retrySeconds);
        if (!m_unsaved.empty() && tries % triesBetweenNotices == 0) MessageTipSys::ShowMessage(unsavedText);
        for (std::string_view name : m_unsaved) Queue(RowOf(name).request);
        co_await NextFixedStep();
    }
}

bool CNetSys::Save(const RecordRow& row) {
    bool stands = false;
    AddToSet(row, [&stands](bool worked) { stands = worked; });
    CommitQueued();
    m_writer->Finish();
    return stands;
}

#define RECORD(message, field, request, operation, upload)            \
    bool CNetSys::Save##operation() { return Save(RowOf(#message)); } \
    void CNetSys::LocalSave##operation() { Queue(GameMsgID::request); }
#include "game/core/records/Records.inc"
#undef RECORD

bool CNetSys::SaveBagData() {
    LocalSaveBagItemData();
    return SaveBagEquipData();
}
void CNetSys::LocalSaveBagData() {
    LocalSaveBagItemData();
    LocalSaveBagEquipData();
}

void CNetSys::SaveQueued() {
    if (!m_writer) return;  // the root never woke it
    for (std::string_view name : m_unsaved) Queue(RowOf(name).request);
    CommitQueued();
    m_writer->Finish();
}

// Hands every record whose saving is queued to the save thread, as one set with the preferences if those are held. When
// somebody has removed the save folder, all records are written anew.
void CNetSys::CommitQueued() {
    const bool bags = Notify::Event::TakeQueued(GameMsgID::E_CSBag);
    std::error_code error;
    const bool vanished = IsLogin && !m_closed && !std::filesystem::exists(AssetPath::gameDBPath(), error);
    for (const RecordRow& row : GetRecords()) {
        const bool bag = row.name == "BagItemCS" || row.name == "BagEquipCS";
        if (Notify::Event::TakeQueued(row.request) || (bag && bags) || vanished) AddToSet(row, {});
    }
    if (auto held = m_closed ? std::nullopt : Preferences::HandOver())
        m_writer->Add({"preferences", held->path, AssetPath::gameDBPathCache() / held->path.filename(), held->text},
                      held->written);
    m_writer->Commit();
}

void CNetSys::Describe(Class<CNetSys>& c) {
    c.base<CGameSystem>()
#define RECORD(message, record, request, operation, upload)   \
    .field(#record, &CNetSys::record)                         \
        .method("Save" #operation, &CNetSys::Save##operation) \
        .method("LocalSave" #operation, &CNetSys::LocalSave##operation)
#include "game/core/records/Records.inc"
#undef RECORD
        .method("SaveBagData", &CNetSys::SaveBagData)
        .method("LocalSaveBagData", &CNetSys::LocalSaveBagData)
        .method("SaveQueued", &CNetSys::SaveQueued)
        .method("hasModifyMD5", [](CNetSys& net) { return net.m_modified; })
        .function(
            "Getmd5Info",
            +[](std::string name) { return RecordWith(Net().settingCS->md5_list, &SGMD5Info::name, name); })
        .method("BackupAll", &CNetSys::BackupAll)
        .method("RestoreAll", &CNetSys::RestoreAll)
        .method("CreatRolePlayer", &CNetSys::CreatRolePlayer)
        .method("UnlockSkillBook", &CNetSys::UnlockSkillBook)
        .readOnly("FirstGame", [](const CNetSys& sys) { return sys.FirstGame; })
        .readOnly("IsLogin", [](const CNetSys& sys) { return sys.IsLogin; });
    DescribeItems(c);
    DescribeHeroes(c);
    DescribeAccount(c);
    DescribeMaps(c);
    DescribeGoals(c);
    DescribeShops(c);
    DescribeEvents(c);
    DescribePets(c);
}
