/*
 * Leads the player through chains of steps, one at a time. A step that is asked for goes into
 * `waiting`, and LateFrame tries it again until a page has offered it and nothing is in its way.
 * ShowWaitingStep then moves it to `mNowData` and opens the overlay, which Place fits around the
 * offered widget. A tap fires the step's message, closes the overlay and asks for the next step of
 * the chain. Leaving the page clears `mNowData`, and until that has happened Ask turns down new
 * steps.
 */
#include "game/features/guide/GuideSys.h"

#include "engine/draw/Material.h"
#include "engine/ui/Canvas.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/account/NoticeSys.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/guide/GuideNeeds.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "game/player/items/CDropTempCS.h"

namespace {
constexpr Vec2 spotSize{132, 132};  // of a hole without a widget
// Added on each side: a widget 100 wide gets a hole of 116.
constexpr float holeMargin = 8;
constexpr float textDistance = 96;  // between hole and text: room for the pointing hand
constexpr float screenMargin = 16;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Guide); }

// They fall by the clock, under the guide, and each has to be touched.
bool DoPacketsFall() { return CGameRoot::SystemIsOn(SystemEnum::ActivityRedRain); }

// The first hit at the widget's middle decides. If it is neither the widget nor a node below it,
// something else would take the tap. With no window open, no widget or no hit at all, the widget
// counts as free.
bool LiesUnderWindow(const Ref<Node>& widget) {
    if (!CGameRoot::IsOverSysOn() || !widget || !widget->GetRect()) return false;
    const Vec2 middle = widget->GetRect()->GetWorldArea().Center();
    const std::vector<Node*> hits = Pointers::HitsAt(Canvas::ToScreen(Vec3(middle, 0)));
    return !hits.empty() && hits.front() != &*widget && !hits.front()->IsBelow(*widget);
}
}  // namespace

DESCRIBED(GuideSys);

void GuideSys::Describe(Class<GuideSys>& c) {
    c.base<CGameSystem>()
        .function("OpenGuidePage", &GuideSys::OpenGuidePage)
        .function("IsShowing", &GuideSys::IsShowing)
        .function(
            "Offer", +[](std::uint32_t step, Ref<Object> owner, FindWidget widget) { Offer(step, owner, widget); });
}

void GuideSys::OpenGuidePage(std::uint32_t step) {
    if (Instance()) Instance()->Ask(step, true);
}

// The latest request replaces one that still waits, but not one that is shown. The notice is
// closed before the row is looked up, so even a step that is done closes it.
void GuideSys::Ask(std::uint32_t step, bool beginsChain) {
    if (step == 0) return;
    if (!NoticeSys::LeadsToEarnings()) CGameRoot::CloseOverlapState(SystemEnum::Notice);
    const Rec<ResGuideData> row = GetRecordById<ResGuideData>(step);
    if (!row || IsDone(*row) || mNowData) return;
    waiting = row;
    waitsForMap = beginsChain;
    ShowWaitingStep();
}

// Collects the lamp's chain by following next_guide_id. It ends at an id without a row or at one
// it already holds, so a chain that leads back into itself cannot loop for ever.
void GuideSys::Resume() {
    const CNetSys& net = Net();
    const Rec<ResMapData> lamp = AppHelper::GetLastMainMapData(net.GetMainMapId());
    if (!Instance() || !lamp) return;
    List<std::uint32_t> chain;
    for (auto step = GetRecordById<ResGuideData>(lamp->data.guide_id); step && !chain.Contains(step->tab_data.id);
         step = GetRecordById<ResGuideData>(step->tab_data.next_guide_id))
        chain.Add(step->tab_data.id);
    if (chain.empty() || net.GuildIsDone(chain.back())) return;
    CDropTempCS::Current().TakeAll(false);  // the chain uses what its boss left, and no result may have brought it yet
    // Set before the chain is opened, since Ask drops a step that is done unless `repeated` holds
    // it.
    Instance()->repeated = chain;
    OpenGuidePage(chain.front());
}

// A step recorded as done counts as open again while it stands in `repeated`. TakeStep and
// PassOver take it out.
bool GuideSys::IsDone(const ResGuideData& step) const {
    return Net().GuildIsDone(step.tab_data.id) && !repeated.Contains(step.tab_data.id);
}

bool GuideSys::IsShowing(std::uint32_t step) {
    return Instance() && Instance()->mNowData && Instance()->mNowData->tab_data.id == step;
}

void GuideSys::Offer(std::uint32_t step, Ref<Object> owner, FindWidget widget) {
    if (Instance()) Instance()->offers[step] = {owner, std::move(widget)};
}

// An offer lasts as long as its owner. The entry stays in the map afterwards, but without an owner
// it is the same as none.
const GuideSys::Offered* GuideSys::FindOffer(std::uint32_t step) const {
    const auto found = offers.find(step);
    return found != offers.end() && found->second.owner ? &found->second : nullptr;
}

// Called at once by Ask and again by LateFrame, so each return before the exchange leaves the step
// waiting for another try.
void GuideSys::ShowWaitingStep() {
    const Offered* offer = waiting ? FindOffer(waiting->tab_data.id) : nullptr;
    if (!offer || DoPacketsFall() || !Pointers::IsEnabled()) return;  // behind a fade no tap would reach it
    // Asked of the first step of a chain, and of one that falling packets have interrupted. Later
    // steps may therefore show on pages other than the map.
    if (waitsForMap && (!BattleCourse::Instance()->IsOpen() || (offer->widget && LiesUnderWindow(offer->widget()))))
        return;
    // Not sooner: until the victory is closed, what its boss left is not in the bag.
    if (const auto other = GuideNeeds::FindWayRound(waiting->tab_data.id)) return PassOver(*other);
    waitsForMap = false;
    // `waiting` is emptied before the check below, so a step that was done while it waited is
    // dropped and not tried again.
    const Rec<ResGuideData> step = std::exchange(waiting, nullptr);
    if (IsDone(*step)) return;
    // Set before the overlay opens, because Draw closes the page when there is no step.
    mNowData = step;
    CGameRoot::OverlapState(SystemEnum::Guide);
}

// Records the steps from the waiting one up to `to` as done without showing them. In a chain 1, 2,
// 3 with `to` 3, steps 1 and 2 are recorded and 3 is asked for. With 0 the loop runs to the end of
// the chain, and Ask does nothing.
void GuideSys::PassOver(std::uint32_t to) {
    for (Rec<ResGuideData> step = std::exchange(waiting, nullptr); step && step->tab_data.id != to;
         step = GetRecordById<ResGuideData>(step->tab_data.next_guide_id)) {
        Net().RecordGuidID(step->tab_data.id);
        repeated.Remove(step->tab_data.id);
    }
    // `waitsForMap` still has its old value here, so a chain that had to wait for the map goes on
    // waiting at its new step.
    Ask(to, waitsForMap);
}

// While a step is shown, the hole is placed anew each time, so it keeps up with a widget that
// moves or scrolls.
void GuideSys::LateFrame() {
    if (!mNowData) return ShowWaitingStep();
    if (FindOffer(mNowData->tab_data.id) && !DoPacketsFall()) return Place();
    // Kept before Close, since SysLeave clears `mNowData`.
    waiting = mNowData;  // until its page is there again
    waitsForMap = DoPacketsFall();
    Close();
}

void GuideSys::BindFunc() {
    // The jump button just closes. Nothing is recorded and no next step is asked for, so the chain
    // rests until someone opens it again.
    Bind({{CtrlUI->Click_Button, SoundId::page, [this] { TakeStep(); }}, {CtrlUI->JumpBtn, SoundId::page, Close}});
}

void GuideSys::TakeStep() {
    // A copy, because Close clears `mNowData` while the id and the next step are still needed.
    const ResGuideData::Row step = mNowData->tab_data;
    // Fired while the step is still shown: the listener in GuideSteps ignores a step that is done
    // unless IsShowing says yes, as in a resumed chain.
    Notify::Event::Fire(step.message_id);
    repeated.Remove(step.id);
    Close();
    Ask(step.next_guide_id, false);
}

void GuideSys::Draw() {
    if (!mNowData) return Close();
    CtrlUI->Content_Text->SetText(GameItemHelper::GetPageValue(int(mNowData->tab_data.guide_content)));
    CtrlUI->Content_Image->GetNode().SetLocalScale(mNowData->scale_vect);
    Place();
}

// Starts from the places in the step's row, measured from its anchor on the screen, and replaces
// them if the offered widget is active and has a rect.
void GuideSys::Place() {
    if (!CtrlUI) return;
    const Area screen = CtrlUI->BlackMask_Image->GetRect().GetWorldArea();
    const Vec2 corner{screen.x, screen.y}, extent{screen.width, screen.height};
    const Vec2 anchor = corner + extent * mNowData->anchor;
    Vec2 middle = anchor + mNowData->button_vect, size = spotSize, text = anchor + mNowData->content_vect;

    const Offered* offer = FindOffer(mNowData->tab_data.id);
    const Ref<Node> widget = offer && offer->widget ? offer->widget() : nullptr;
    const Vec2 halfBox = CtrlUI->Content_Image->GetSize() * Vec2(mNowData->scale_vect) / 2.f;
    if (widget && widget->IsActive() && widget->GetRect()) {
        const Area area = widget->GetRect()->GetWorldArea();
        middle = area.Center();
        size = Vec2(area.width, area.height) + 2 * holeMargin;
        // The text goes to the side with more room. For a widget 100 high the hole is 116, so the
        // middle of a text box 80 high lies 58 + 96 + 40 = 194 from the widget's middle.
        const float side = middle.y < screen.Center().y ? 1 : -1;
        text = {middle.x, middle.y + side * (size.y / 2 + textDistance + halfBox.y)};
    }
    // Keeps the whole box on the screen: with a half width of 200 its middle stays at least 216
    // from either side.
    text = glm::clamp(text, corner + halfBox + screenMargin, corner + extent - halfBox - screenMargin);

    CtrlUI->Click_Button->GetRect()->SetSize(size);
    CtrlUI->Click_Button->SetPosition(Vec3(middle, 0));
    CtrlUI->Content_Image->GetNode().SetPosition(Vec3(text, 0));
    // The hand points from the side of the text.
    const bool fromAbove = text.y > middle.y;
    CtrlUI->fx->SetLocalPosition({0, (fromAbove ? size.y : -size.y) / 2, 0});
    CtrlUI->fx->SetLocalScale({1, fromAbove ? 1 : -1, 1});
    // The way out stands at the end of the screen that is further from both.
    const Vec2 wayOut(1, (text.y + middle.y) / 2 < screen.Center().y ? 0.8f : 0.2f);
    CtrlUI->JumpBtn->GetRect()->SetAnchors(wayOut, wayOut);

    Material& mask = *CtrlUI->BlackMask_Image->GetMaterial();
    // The mask takes the hole's middle relative to the middle of the screen, and in one vector the
    // size of the hole followed by that of the screen.
    mask.SetVector("_Center", Vec4(middle - screen.Center(), 0, 0));
    mask.SetVector("_Sizes", Vec4(size, extent));
}

void GuideSys::SysLeave() {
    mNowData = nullptr;
    Page::SysLeave();
}
