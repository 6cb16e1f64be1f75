/*
 * Runs the page on which somebody speaks, either a chain of story rows or one random line of a
 * person. Open and OpenStory both end in Show, which stores speaker, row, answer and deadline and
 * then opens the page. OK and the count-down lead to GoOn, which follows next_id until there is no
 * row and then ends with true. The answer is given at most once, since End takes it out before it
 * closes the page.
 */
#include "game/features/activities/StorySys.h"

#include "engine/base/Random.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Rounding.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int countDownText = 801746;
constexpr std::string_view playerName = "我";  // who has it speaks for the player

// The picture of the hero in charge, by his row. One without a picture here has that of the line.
constexpr std::pair<std::uint32_t, std::uint32_t> heroPictures[] = {{70001, 98301}, {70002, 98302}};
std::uint32_t PictureOfPlayer(std::uint32_t otherwise) {
    const auto own =
        std::ranges::find(heroPictures, Net().GetCurrentRoleHeroID(), [](const auto& row) { return row.first; });
    return own == std::end(heroPictures) ? otherwise : own->second;
}

struct Person {
    int firstLine, lastLine;  // story rows; the first also places the picture
    int nameText;
    std::uint32_t picture;
};
// Whatever is not DealNPC gets the keeper, MainStory too, so callers have to sort out MainStory
// first.
const Person& PersonOf(NPCType npc) {
    static constexpr Person trader{2006, 2009, 10102, 11700034}, keeper{2001, 2005, 10103, 11700035};
    return npc == NPCType::DealNPC ? trader : keeper;
}
}  // namespace

DESCRIBED(StorySys);
DESCRIBED_ENUM(NPCType, {{"DealNPC", 0}, {"GodNPC", 1}, {"MainStory", 2}});

void StorySys::Describe(Class<StorySys>& c) {
    c.base<CGameSystem>()
        .function("Open", &StorySys::Open)
        .function("OpenStory", &StorySys::OpenStory)
        .function("GetDesc", &StorySys::GetDesc)
        .method("Close", &StorySys::Close)
        .method("Reset", &StorySys::Reset);
}

void StorySys::Open(NPCType npc, Answer callback, float autoLeft) {
    // The callback is dropped here without being called.
    if (MapHostWinSys::Instance()->IsSysEnter()) return;
    const Rec<ResStoryData>& last = Instance()->mStoryData;
    // For MainStory the row last shown is opened again, or row 0 when there was none. The id is
    // read before Show replaces the record that `last` refers to.
    const std::uint32_t row = npc != NPCType::MainStory ? PersonOf(npc).firstLine : last ? last->data.id : 0;
    Instance()->Show(npc, row, std::move(callback), autoLeft);
}

void StorySys::OpenStory(std::uint32_t id, Answer callback) {
    // An unknown id leaves a page that is already open as it is, and its callback too.
    if (!FindRow<ResStoryData>("story line", id)) return;
    Instance()->Show(NPCType::MainStory, id, std::move(callback), storySeconds);
}

std::string StorySys::GetDesc(std::uint32_t id) {
    const Rec<ResStoryData> row = GetRecordById<ResStoryData>(id);
    return row ? row->desc() : "";
}

void StorySys::Show(NPCType npc, std::uint32_t row, Answer answer, float seconds) {
    // Closing comes first: leaving an open page runs SysLeave, which clears the callback and would
    // wipe the new one if that were already stored.
    CGameRoot::CloseOverlapState(SystemEnum::Story);
    m_npcType = npc;
    mStoryData = GetRecordById<ResStoryData>(row);
    callback = std::move(answer);
    autoLeftTimeRecord = Clock::Game() + seconds;
    CGameRoot::OverlapState(SystemEnum::Story);
}

void StorySys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::None, [this] { End(false); }},
          {CtrlUI->OkBtn_Button, ClickSound::None, [this] { GoOn(); }}});
}

void StorySys::Draw() {
    // Taken before the check for a row, so that the fight also stands still behind an empty page.
    // SysLeave gives it back through Close.
    hold.Take(FightHold::Both);
    CtrlUI->autoLeftTimeText->SetText("");
    if (!mStoryData) return;
    if (m_npcType == NPCType::MainStory) {
        // Compares the cn text and not the name that is displayed, so the language in use does not
        // matter.
        const bool isPlayer = mStoryData->name.cn == playerName;
        const std::uint32_t picture = mStoryData->data.image;
        return ShowLine(mStoryData->name(), isPlayer ? PictureOfPlayer(picture) : picture, mStoryData->desc(),
                        isPlayer);
    }
    const Person& person = PersonOf(m_npcType);
    // The + 1 lets the last line be drawn as well: for the trader the call gets 2006 and 2010 and
    // the lines are 2006 to 2009.
    const auto line = std::uint32_t(Random::Range(person.firstLine, person.lastLine + 1));
    ShowLine(GameItemHelper::GetPageValue(person.nameText), person.picture, GetDesc(line), false);
}

void StorySys::ShowLine(const std::string& speaker, std::uint32_t picture, const std::string& line, bool onTheRight) {
    CtrlUI->LeftName->Show(!onTheRight);
    CtrlUI->LeftRawImage->GetNode().Show(!onTheRight);
    CtrlUI->RightName->Show(onTheRight);
    CtrlUI->RightRawImage->GetNode().Show(onTheRight);
    (onTheRight ? CtrlUI->RightTitle : CtrlUI->LeftTitle)->SetText(speaker);
    CtrlUI->Content_Label->SetText(line);

    Image& image = *(onTheRight ? CtrlUI->RightRawImage : CtrlUI->LeftRawImage);
    UIManager::Instance()->LoadUITextrue(image, picture);
    // The size comes from the picture, so this has to follow the loading.
    image.SetNativeSize();
    // For a person mStoryData is his first line, whichever line is spoken, so the picture does not
    // jump between lines.
    image.GetRect().SetAnchoredPosition(mStoryData->image_vect);
}

void StorySys::SysUpdate() {
    if (!CtrlUI) return;
    const double left = autoLeftTimeRecord - Clock::Game();
    // Running out of time is the same as pressing OK, so a story left alone plays on to its end.
    if (left <= 0) return GoOn();
    CtrlUI->autoLeftTimeText->SetText(PageText(countDownText, Float1(float(left))));
}

void StorySys::GoOn() {
    // A person has a single line, so OK ends the page at once and accepts.
    const bool isTale = m_npcType == NPCType::MainStory && mStoryData;
    const auto next = isTale ? GetRecordById<ResStoryData>(mStoryData->data.next_id) : nullptr;
    if (!next) return End(true);
    PlayClick(SoundId::level);
    mStoryData = next;
    // Each following line gets the full storySeconds, even if the first was opened with another
    // time.
    autoLeftTimeRecord = Clock::Game() + storySeconds;
    Draw();
}

void StorySys::End(bool accepted) {
    PlayClick(SoundId::level);
    // Taken out before closing, because SysLeave resets the callback. It is called last, when the
    // page is closed, so that it can open another story without having that one closed again.
    const Answer answer = std::exchange(callback, nullptr);
    CGameRoot::CloseOverlapState(SystemEnum::Story);
    if (answer) answer(accepted);
}

void StorySys::SysLeave() {
    // A close from outside comes here without End, so the fight goes on and the callback is
    // dropped unanswered.
    Close();
    Reset();
    Page::SysLeave();
}
