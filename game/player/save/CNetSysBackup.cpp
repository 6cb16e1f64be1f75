/*
 * Copies the save folder to a backup and puts a chosen backup back in its place. A backup runs as
 * a job of the record writer, after the queued changes were committed, and its result comes back
 * through the frame loop. A restore runs straight through and closes the save when it succeeds, so
 * that AddToSet takes no more records from memory before the game quits.
 */
#include "engine/scene/Scene.h"
#include "game/core/names/SharedText.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordWriter.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "game/player/platform/RemoteSetControl.h"
#include "twins/account.h"

namespace {
constexpr int permissionText = 100110, failedText = 400103, restoredText = 400105;
// Level 2 still gets no backup; level 3 is the first that does.
constexpr std::uint32_t lastLevelWithout = 2;
}  // namespace

void CNetSys::BackupAll() {
    if (!RemoteSetControl::Instance()->OpenFileBackup || GetLevel() <= lastLevelWithout || m_closed) return;
    if (!DeviceBaseControl::CheckHasExternalPermission()) {
        // The player is asked once while PopNotice stays set; later calls without the permission
        // end here silently.
        if (std::exchange(PopNotice, true)) return;
        return AbovePlayer::Get().Ask(GameItemHelper::GetPageValue(permissionText),
                                      [] { DeviceBaseControl::RequestStoragePermission(); }, {});
    }
    CommitQueued();
    m_writer->Run(
        [backups = GetBackups(), saves = SaveFolder(), day = Now().DayText()] { return backups.Make(saves, day); },
        [self = Ref<CNetSys>(this)](bool worked) {
            // The system may be gone by the time this runs, so self is tested before the account
            // is touched.
            FrameLoop::Post([self, worked] {
                if (!worked) return Log::Error("备份存档报错");
                Log::Info("备份成功！");
                if (!self) return;
                self->accountCS->file_copy_time = Now().ToBinary();
                self->LocalSaveAccountData();
            });
        });
}

bool CNetSys::RestoreAll(const std::string& backupFolderName, std::function<void()> refused) {
    SaveQueued();  // what is replaced is kept, up to the last change
    const Backups backups = GetBackups();
    m_closed = backups.Restore(backupFolderName, AssetPath::gameDBPath(), AssetPath::gameDBPathCache());
    if (m_closed) {
        AbovePlayer::Get().Tell(GameItemHelper::GetPageValue(restoredText), [] { FrameLoop::Quit(); });
    } else {
        // A failed restore leaves m_closed false, so saving goes on.
        const int reason = backups.IsOfLaterVersion(backupFolderName) ? SharedText::oldVersion : failedText;
        AbovePlayer::Get().Tell(GameItemHelper::GetPageValue(reason), std::move(refused));
    }
    return m_closed;
}
