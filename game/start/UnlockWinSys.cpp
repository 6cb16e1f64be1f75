/*
 * Lets the player choose among the backups or begin without them. OpenSys stores the text and the
 * callback before it overlays the page; Draw then reads the backups into `folders` and builds
 * `captions` in the same order, so that one index, `selected`, serves both. Restore passes the
 * chosen folder to Net(); the other button leads through a confirm window to BeginAnew, which runs
 * the callback.
 */
#include "game/start/UnlockWinSys.h"

#include <algorithm>

#include "engine/scene/Describe.h"
#include "game/core/records/Backups.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/DeviceBaseControl.h"

DESCRIBED(UnlockWinSys);

namespace {
constexpr int beginAnewText = 100116;
constexpr int levelText = 10580;
constexpr int aboveThisPage = 101;

// The sets of one day are told apart by the hero's level and the time of his last save.
std::string Caption(const std::vector<std::string>& folders, const std::string& folder) {
    // The folder itself is among those counted, so fewer than two means that it has its day to
    // itself and its plain name will do.
    const auto isOfItsDay = [&](const std::string& other) { return Backups::DateOf(other) == Backups::DateOf(folder); };
    if (std::ranges::count_if(folders, isOfItsDay) < 2) return folder;
    const Backups backups = CNetSys::GetBackups();
    const std::uint32_t level = backups.LevelOf(folder);
    if (level == 0) return folder;
    return Format("{0} · {1}", backups.CaptionOf(folder), Format(GameItemHelper::GetPageValue(levelText), level));
}
}  // namespace

void UnlockWinSys::Describe(Class<UnlockWinSys>& c) { c.base<CGameSystem>().function("OpenSys", &OpenSys); }

void UnlockWinSys::OpenSys(std::string text, std::function<void()> declined) {
    Ref<UnlockWinSys> window = Instance();
    if (!window) return;
    window->content = std::move(text);
    window->declined = std::move(declined);
    CGameRoot::OverlapState(SystemEnum::UnlockGame);
}

void UnlockWinSys::BindFunc() {
    Bind({{CtrlUI->OkBtn_Button, ClickSound::Button, [this] { Restore(); }},
          {CtrlUI->CancelBtn_Button, ClickSound::Close, [this] { AskToBeginAnew(); }}});
    // Cleared first, so that binding again does not leave two handlers for one tap.
    CtrlUI->Content->OnItemSelected.Clear();
    CtrlUI->Content->OnItemSelected.Add(this, [this](int index, const Ref<Node>&) { Select(index); });
}

void UnlockWinSys::Draw() {
    CtrlUI->Content_Label->SetText(content);
    const Backups backups = CNetSys::GetBackups();
    folders = backups.List();
    // The one to go on with stands first and is chosen: the newest may have been made while the clock stood ahead.
    if (const auto best = std::ranges::find(folders, backups.FindWhole({})); best != folders.end())
        std::rotate(folders.begin(), best, best + 1);
    // Built after the rotation, since captions are found by their place: folders A, B, C with C as
    // the best have become C, A, B.
    captions.clear();
    for (const std::string& folder : folders) captions.push_back(Caption(folders, folder));
    selected = 0;
    DrawFolders();
}

void UnlockWinSys::Select(int index) {
    if (index < 0 || index == selected) return;
    selected = index;
    DrawFolders();
}

void UnlockWinSys::DrawFolders() {
    CtrlUI->Content->BindDataSource(int(folders.size()), [this](Node& row, int index) {
        const std::string name = Format("<color={0}>{1}</color>", "#00ff00", captions[std::size_t(index)]);
        row.GetBelow<Text>()->SetText(index == selected ? Format("➡{0}⬅", name) : name);
        row.Find("On")->Show(index == selected);
    });
}

void UnlockWinSys::Restore() {
    // With no backups `selected` is 0 and so is the size, and the tap does nothing.
    if (selected < int(folders.size())) Net().RestoreAll(folders[std::size_t(selected)]);
}

void UnlockWinSys::AskToBeginAnew() {
    ConfirmWinSys::Instance()->SetSortingOrder(aboveThisPage);
    ConfirmWinSys::OpenSys({.content = GameItemHelper::GetPageValue(beginAnewText),
                            .second = ConfirmTitleStr::Sure,
                            .onSecond = [this] { BeginAnew(); }});
}

// Without the right to the shared storage the next backup would fail: both windows stay until it is given.
void UnlockWinSys::BeginAnew() {
    if (!DeviceBaseControl::CheckHasExternalPermission()) return DeviceBaseControl::RequestStoragePermission();
    ConfirmWinSys::Close();
    CGameRoot::CloseOverlapState(SystemEnum::UnlockGame);
    // Emptied before the call, so it runs once at most, and a new `declined` that it sets by
    // opening the window again is not overwritten.
    if (auto once = std::exchange(declined, nullptr)) once();
}
