/*
 * Keeps bars on the screen over nodes of the world and fills in what they show. The node of each
 * bar carries a BarFollower, whose LateFrame projects the followed node onto the page, raises
 * stacking plates and parks the bar when it is out of view. Through the shared followers list,
 * bars weigh their boxes against each other and tell other texts which room is taken. InitName has
 * to load the view first, since the other methods do nothing without it. After that OnUpdate
 * handles HP, fading and the size of the words, and ClearPool undoes the ties before the view goes
 * back.
 */
#include "game/fight/display/Bars.h"

#include "engine/ui/Tween.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/resources/UIManager.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Language.h"
#include "game/core/widgets/ItemLists.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/display/ScreenRoom.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/roles/mind/RoleTarget.h"
#include "views/uiheadbar/UIBoxBar.h"
#include "views/uiheadbar/UIHeadBar.h"
#include "views/uiheadbar/UIHeadBarBuff.h"
#include "views/uiheadbar/UINameBar.h"
#include "views/uiheadbar/UITitleBar.h"

namespace {
constexpr const char* barBundle = "uiprefabs/uiheadbar";
constexpr Color plainName{1, 1, 1, 1}, strongName{1, 0.36f, 0.28f, 1};
constexpr double glideSeconds = 0.2;
constexpr Vec3 outOfSight{0, -10000, 0};           // a bar waits there: hiding it would have its rows laid out anew
constexpr float seenAround = 2;                    // units: a bar is wider than the point that it follows
constexpr ScreenBox headWords{{0, 19}, {56, 24}};  // a head bar with a short name
constexpr ScreenBox headStrip{{0, 7}, {48, 9}};    // one without
constexpr double petNameSeconds = 3;
constexpr float plateHeight = 34, platePadding = 24, plateAbove = 51, stackSpeed = 14;
constexpr ScreenBox titleRibbon{{0, 4}, {112, 22}};
constexpr float faintAlpha = 0.25f, fadeSpeed = 5;
constexpr float scaleInCrowd = 0.65f;

class BarFollower;
// Enabled and Disabled keep these bare pointers in step with the live components. The order
// decides which plate yields.
std::vector<BarFollower*> followers;  // the oldest first

// On the node of a bar. It works after every Frame, when roles and camera have moved.
class BarFollower : public Component {
public:
    Ref<Node> followed;
    std::function<void()> write;  // the bar's words; may be empty
    Language written = Language::None;
    ScreenBox words;  // from the bar's own place; without a size when it shows none
    bool stacks = false, isSeen = false;
    bool isTitle = false;           // plates stack above it
    float rise = 0, shownRise = 0;  // above the plates that were there first
    Vec2 onPage{0};
    double since = 0;  // when it began to follow
    Ref<Rect> plate;   // stays whole under the edge of the layer, which ends below the hero's own bars

    // The box at the height the bar is heading for, while GetShownBox gives the one where it is
    // drawn now. Stacking uses the first, so plates don't chase each other's glide.
    ScreenBox GetBox() const { return {onPage + words.middle + Vec2(0, rise), words.half}; }
    ScreenBox GetShownBox() const { return {onPage + words.middle + Vec2(0, shownRise), words.half}; }
    bool TakesRoom() const { return isSeen && words.half.x > 0; }

    void Enabled() override { followers.push_back(this); }
    void Disabled() override { std::erase(followers, this); }

    void LateFrame() override {
        // This stands before the test for visibility, so a bar out of sight changes its language
        // too.
        if (write && std::exchange(written, CurrentLanguage()) != CurrentLanguage()) write();
        const Camera* camera = CameraMotion::Main();
        if (!followed || !camera) return;
        const Vec3 place = followed->GetPosition(), onScreen = camera->WorldToScreen(place);
        // A point behind the camera has a z of 0 or less and could still project onto the page, so
        // depth is tested as well.
        isSeen = camera->IsActive() && onScreen.z > 0 && camera->IsInView(place, seenAround);
        if (!isSeen) return GetNode().SetPosition(outOfSight);
        Vec3 own = Canvas::ToWorld(Vec2(onScreen));
        // The plate is lowered before onPage is stored, so that the boxes compared later match the
        // place where the bar stands.
        if (plate) LowerPlate(own);
        onPage = Vec2(own);
        if (stacks) Stack();
        GetNode().SetPosition(own + Vec3(0, shownRise, 0));
    }

private:
    static float TopOf(const Rect& rect) { return rect.GetWorldArea().y + rect.GetWorldArea().height; }
    // What stands above the edge itself has no plate.
    void LowerPlate(Vec3& own) const {
        const Node* layer = GetNode().GetParent();
        if (!layer || !layer->GetRect()) return;
        const float edge = TopOf(*layer->GetRect());
        // The difference is how far the plate's top lies above the bar's own place, wherever the
        // bar is now. With an edge at 300 and a top 40 above, a bar at 280 comes down to 260 and
        // one at 200 stays.
        if (own.y < edge) own.y = std::min(own.y, edge - (TopOf(*plate) - GetNode().GetPosition().y));
    }

    void Stack() {
        static ScreenRoom room;
        room.Clear();
        if (const std::optional<ScreenBox> hero = ScreenBox::OfHero()) room.Take(*hero);
        for (const BarFollower* older : followers) {
            // Only plates that were there first count. Of two that overlap just the younger moves,
            // so they can't push each other in turn.
            if (older == this) break;
            if ((older->stacks || older->isTitle) && older->TakesRoom()) room.Take(older->GetBox());
        }
        // GetBox includes rise. Without this reset, the last frame's rise would go into the
        // question and the plate would be measured from its raised place.
        rise = 0;
        rise = room.GetRise(GetBox());
        // Each frame covers a share of the remaining gap, 0.28 at 0.02 seconds. The cap of 1 keeps
        // a long frame from overshooting.
        shownRise = Lerp(shownRise, rise, std::min(stackSpeed * float(Clock::Delta()), 1.f));
    }
};

BarFollower& FollowerOf(const GopoolRes& bar) { return *bar.obj()->GetOrAdd<BarFollower>(); }

void Fade(Node& bar, bool out, float faintest) {
    float& alpha = bar.GetOrAdd<CanvasGroup>()->alpha;
    const float step = fadeSpeed * float(Clock::Delta());
    // The lower bound is never above the present alpha. A bar at 0.1 with a faintest of 0.25 stays
    // at 0.1 while fading out instead of jumping up. A full fade takes 0.2 seconds.
    alpha = std::clamp(alpha + (out ? -step : step), std::min(faintest, alpha), 1.f);
}

// A pet is always in the thick of the fight, where its name would lie across the enemy. It shows it only on arriving.
void FitName(Text& name, BarFollower& follower, bool isPet) {
    const bool isKnown = isPet && Clock::Game() > follower.since + petNameSeconds;
    Fade(name.GetNode(), isKnown, 0);
    follower.words = isKnown ? headStrip : headWords;
    // The box is never narrower than headWords. A name 150 wide gets a half width of 75, one 80
    // wide keeps 56.
    if (!isKnown) follower.words.half.x = std::max(headWords.half.x, name.GetWantedSize().x / 2);
}

void SetStrip(Node& strip, Image& fill, float value, bool show) {
    // An unchanged value leaves the strip's visibility alone too. While hidden, the fill isn't
    // written, so it may still hold an older value.
    if (fill.GetFill() == value) return;
    strip.Show(show);
    if (show) fill.SetFill(value);
}

void GlideStrip(Node& strip, Image& fill, float value, bool show) {
    if (fill.GetFill() == value) return;
    strip.Show(show);
    // A glide still under way would go on writing the fill against the new one.
    Tween::StopAll(fill);
    Tween::Fill(fill, value, glideSeconds).Ease(EaseKind::InQuad);
}
}  // namespace

void BaseBar2D::InitName(Ref<Node> follow, const std::string& name) {
    if (!mRes) mRes = ResMgr::CreateGoRes(barBundle, GetAsset());
    if (!mRes) return;
    Node& bar = *mRes->obj();
    if (const Ref<Node> layer = BattleBarSys::Instance() ? BattleBarSys::Instance()->BarCanva() : nullptr)
        bar.SetParent(layer.Get(), false);
    bar.SetLocalScale(1);
    BarFollower& follower = FollowerOf(*mRes);
    follower.followed = follow;
    follower.shownRise = 0;
    follower.since = Clock::Game();
    // Places the bar at once, so it isn't seen at an old place until the next LateFrame.
    follower.LateFrame();
}

void BaseBar2D::KeepInLanguage(std::function<void()> write) {
    if (!mRes) return;
    write();
    BarFollower& follower = FollowerOf(*mRes);
    follower.write = std::move(write);
    // Noted after the first writing, so LateFrame writes again only once the language differs.
    follower.written = CurrentLanguage();
}

void BaseBar2D::ClearPool() {
    // The stored function refers to this bar or its view, so it must go before the view is given
    // back.
    if (mRes && mRes->obj()) FollowerOf(*mRes).write = nullptr;
    ResMgr::UnloadCreate(std::exchange(mRes, nullptr));
    ObpoolBase::ClearPool();
}

void BaseBar2D::TakeRoomForPlates(ScreenRoom& room) {
    for (const BarFollower* follower : followers)
        if (follower->TakesRoom()) room.Take(follower->GetShownBox());
}

// ---- Plates

void NameBar2D::InitName(Ref<Node> follow, const std::string& name) {
    BaseBar2D::InitName(follow, name);
    SetName(name);
}

void NameBar2D::SetName(const std::string& name) {
    if (!mRes) return;
    Text& text = *mRes->GetComponent<UINameBarView>()->TextName;
    text.SetText(name);
    BarFollower& follower = FollowerOf(*mRes);
    follower.stacks = true;
    // The box is measured from the text just set, so a new name changes the room it takes. A text
    // 100 wide gives half sizes of 62 and 17.
    follower.words = {{0, plateAbove}, Vec2(text.GetWantedSize().x + platePadding, plateHeight) / 2.f};
}

void BoxBar2D::Refresh(const std::string& title, const std::string& content) {
    if (!mRes) return;
    UIBoxBarView& plate = *mRes->GetComponent<UIBoxBarView>();
    plate.Title_Text->SetText(title);
    plate.WordContent->SetText(content);
    plate.BlackMg->Show(!content.empty());
    // With a plate set, LateFrame starts to hold the bar under the layer's edge.
    FollowerOf(*mRes).plate = plate.NameBar->GetRect();
}

void TitleBar2D::OnUpdate() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!mRes || !hero) return;
    const Ref<RoleBase> enemy = hero->m_roleTarget->targetRole;
    const std::optional<ScreenBox> seen = enemy ? ScreenBox::Of(*enemy) : std::nullopt;
    BarFollower& follower = FollowerOf(*mRes);
    follower.isTitle = true;
    // The full ribbon is restored before the test. Tested with the emptied words of the last
    // frame, the title would no longer overlap and would flicker.
    follower.words = titleRibbon;
    const bool isInTheWay = seen && seen->Overlaps(follower.GetShownBox());
    if (isInTheWay) follower.words = {};  // the numbers of the fight may have its room
    Fade(*mRes->obj(), isInTheWay, 0);
}

void TitleBar2D::ChangeTitle(std::uint32_t id) {
    // An id of 0 or without a row leaves the present title as it is.
    const Rec<ResTitleData> title = id ? GetRecordById<ResTitleData>(id) : nullptr;
    if (!title || !mRes || !UIManager::Instance()) return;
    UITitleBarView& badge = *mRes->GetComponent<UITitleBarView>();
    UIManager::Instance()->LoadUITextrue(*badge.TheTItleIcon, title->icon_path);
    KeepInLanguage([&badge, title] { badge.TitleName->SetText(title->name()); });
}

// ---- The bar of a role

void HeadBar2D::Init(RoleBase& role) {
    m_role = &role;
    InitName(&role.GetPos(E_RolePos::E_BloodBar), role.resName());
    if (!mRes) return;
    Ctrl = mRes->GetComponent<UIHeadBarView>();
    // Fade continues from the alpha it finds, so both groups start fully visible here.
    Ctrl->GetNode().GetOrAdd<CanvasGroup>()->alpha = 1;
    Ctrl->TextName->GetNode().GetOrAdd<CanvasGroup>()->alpha = 1;
    const bool isEnemy = role.camp == CampType::E_RED;
    // Only these can become bare in a crowd. Stronger enemies and pets keep their full bar.
    isOrdinary = isEnemy && role.monsterType == MonsterTypeEnum::E_Normal;
    KeepInLanguage([this] {
        if (!m_role || !Ctrl) return;
        Ctrl->TextName->SetText(m_role->resName());
        const Monster* monster = CastTo<Monster>(*m_role);
        Ctrl->TextTags->SetText(monster ? monster->tags() : "");
        Ctrl->TextTags->GetNode().Show(!Ctrl->TextTags->GetText().empty());
    });
    Ctrl->TextName->SetColor(isEnemy && !isOrdinary ? strongName : plainName);
    Ctrl->ImageSliderHP->GetNode().Show(!isEnemy);
    Ctrl->ImageSliderHPRed->GetNode().Show(isEnemy);
    hpImage = isEnemy ? Ctrl->ImageSliderHPRed : Ctrl->ImageSliderHP;
    // Set without a glide. As OnUpdate then finds the same value, SetStrip leaves the strip
    // visible as shown below.
    hpImage->SetFill(role.m_roleData->hpRate());
    Ctrl->ImageHP->Show(true);
    Ctrl->ImageSliderShield->SetFill(0);
    Ctrl->ImageShield->Show(false);
    role.roleBuffDispatcher.Add(this, [this] { UpdateBuff(); });
    FitToCrowd();
}

void HeadBar2D::OnUpdate() {
    if (!m_role || !Ctrl) return;
    // The layout is redone only when the crowd state changes, not in each frame.
    if (isBare != IsInCrowd()) FitToCrowd();
    const float rate = m_role->m_roleData->hpRate();
    SetBloodBarHP(std::max(rate, 0.0f), rate > 0);
    // A bare bar is out of sight at full HP and appears with the first loss. It skips the name and
    // GiveWay, which would give it words again.
    if (isBare) return Fade(Ctrl->GetNode(), rate >= 1, 0);
    FitName(*Ctrl->TextName, FollowerOf(*mRes), m_role->camp != CampType::E_RED);
    GiveWay();
}

// The name of whoever stands between the hero and the camera would lie across him. A pet is beside him all the time,
// and its bar, which the screen's edge shows too, leaves his title readable.
void HeadBar2D::GiveWay() {
    const ScreenBox own = FollowerOf(*mRes).GetBox();
    const auto isTitleBelow = [&own](const BarFollower* other) {
        return other->isTitle && other->TakesRoom() && other->GetShownBox().Overlaps(own);
    };
    // Under the title a pet's bar fades out completely, whereas over the hero a bar keeps a
    // quarter of its alpha.
    if (m_role->camp != CampType::E_RED && std::ranges::any_of(followers, isTitleBelow))
        return Fade(Ctrl->GetNode(), true, 0);
    const std::optional<ScreenBox> hero = ScreenBox::OfHero();
    Fade(Ctrl->GetNode(), hero && hero->Overlaps(own), faintAlpha);
}

bool HeadBar2D::IsInCrowd() const { return isOrdinary && RoleManager::Instance()->AreBarsCrowded(); }

void HeadBar2D::FitToCrowd() {
    isBare = IsInCrowd();
    Ctrl->GetNode().SetLocalScale(isBare ? scaleInCrowd : 1);
    Ctrl->TextName->GetNode().Show(!isBare);
    // Without a size the bar takes no room, so the texts of the fight may use it.
    FollowerOf(*mRes).words = isBare ? ScreenBox() : headWords;
    // It reads isBare, so it has to follow the change above.
    UpdateBuff();
}

void HeadBar2D::SetBloodBarHP(float value, bool show) {
    if (Ctrl) SetStrip(*Ctrl->ImageHP, *hpImage, value, show);
}

void HeadBar2D::SetBloodBarShield(float value, bool show) {
    if (!Ctrl) return;
    Ctrl->ImageShield->Show(show);
    Ctrl->ImageSliderShield->SetFill(value);
}

void HeadBar2D::SetBloodBarHP2(float value, bool show) {
    if (Ctrl) GlideStrip(*Ctrl->ImageHP, *hpImage, value, show);
}

void HeadBar2D::SetBloodBarShield2(float value, bool show) {
    if (Ctrl) GlideStrip(*Ctrl->ImageShield, *Ctrl->ImageSliderShield, value, show);
}

void HeadBar2D::UpdateBuff() {
    if (!m_role || !Ctrl || !UIManager::Instance()) return;
    std::vector<std::uint32_t> icons;
    // A bare bar collects no icons, which hides the whole table below.
    for (const Ref<BuffBase>& buff : m_role->m_buffMgr->GetIconBuff())
        if (buff && !isBare) icons.push_back(buff->resData->icon);
    Ctrl->BuffTable->GetNode().Show(!icons.empty());
    if (icons.empty()) return;
    // The icons are captured by value, so the cells can be filled after this call has returned and
    // the role's list has changed.
    Ctrl->BuffTable->BindDataSource(int(icons.size()), [icons](Node& cell, int index) {
        UIHeadBarBuffView& view = *cell.Get<UIHeadBarBuffView>();
        UIManager::Instance()->LoadUITextrue(*view.Icon, icons[std::size_t(index)]);
        view.Cd->SetText("");
    });
}

void HeadBar2D::ClearPool() {
    // Glides are stopped while the images can still be reached. Otherwise they would go on filling
    // a view that has been given back.
    if (hpImage) Tween::StopAll(*hpImage);
    if (Ctrl) Tween::StopAll(*Ctrl->ImageSliderShield);
    m_role = nullptr;
    Ctrl = nullptr;
    hpImage = nullptr;
    BaseBar2D::ClearPool();
}
