#include "game/fight/display/BloodText.h"

#include <ranges>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Flats.h"
#include "engine/ui/Canvas.h"
#include "game/core/resources/ResMgr.h"
#include "game/fight/display/Bars.h"
#include "game/fight/display/CameraMotion.h"

namespace {
constexpr float scatterAside = 1, scatterUp = 0.5f;
constexpr float highestStart = 1.8f;  // above the feet: the head of a giant lies under the boss's bar
constexpr float pageUnits = 88;       // for each unit of a template's size and curves
constexpr float mostPushed = 110;     // page units
constexpr float edgeButtons = 90;     // page units that the buttons take at each side
constexpr float mostPulled = 200;     // towards the middle
constexpr int throng = 10;            // newer texts: behind so many, one is shown only as long as it takes to read it
constexpr float readSeconds = 0.35f;
constexpr float catchUpSpeed = 28;  // times a second
constexpr float leastGlide = 24;  // page units: a smaller push is followed at once, or a rising plate would overtake it
constexpr float shownDepth = 1.5f;                       // before the camera
constexpr float narrowShare = 0.62f, lineShare = 1.05f;  // of a text's size: a digit's width, and the height

std::vector<Ref<BloodText>> shown;  // the oldest first
std::int64_t arrangedIn = -1;       // the frame

// In sizes of the text. What is not ASCII is as wide as it is high.
float WidthOf(std::string_view text) {
    float width = 0;
    for (const unsigned char byte : text) width += byte < 0x80 ? narrowShare : byte >= 0xC0 ? 1 : 0;
    return width;
}

// Sideways as the player sees it, whichever way the camera has turned.
Vec3 Right() { return CameraMotion::Main() ? CameraMotion::Main()->GetNode().GetRight() : Vec3(1, 0, 0); }

void DescribeCurve(Class<BloodText>& c, const char* name, Curve BloodText::*curve) {
    c.property(
        name, [curve](BloodText& text) { return (text.*curve).ToText(); },
        [curve](BloodText& text, std::string keys) { text.*curve = Curve(keys); });
}
}  // namespace

DESCRIBED(BloodText);
void BloodText::Describe(Class<BloodText>& c) {
    c.base<Component>();
    DescribeCurve(c, "positionXCuve", &BloodText::positionXCuve);
    DescribeCurve(c, "positionYCuve", &BloodText::positionYCuve);
    DescribeCurve(c, "scaleCuve", &BloodText::scaleCuve);
}

void BloodText::FindParts() {
    m_tMesh = GetNode().GetBelow<TextView>();
    if (m_tMesh) ownColor = m_tMesh->color;
}

void BloodText::SetValue(Ref<GopoolRes> own, const Node& follow, Color color, const std::string& value, bool raise) {
    battleRes = own;
    mRaise = raise;
    m_tMesh->SetText(value);
    m_tMesh->color = {ownColor.r * color.r, ownColor.g * color.g, ownColor.b * color.b, 1};
    staytime = std::max({positionXCuve.GetEnd(), positionYCuve.GetEnd(), scaleCuve.GetEnd()});
    oriPos = follow.GetPosition() + Right() * Random::Range(-scatterAside, scatterAside);
    if (const Ref<Node> role = follow.GetParent()) oriPos.y = std::min(oriPos.y, role->GetPosition().y + highestStart);
    oriPos.y += Random::Range(-scatterUp, scatterUp);
    m_fBeginTime = Clock::Game();
    box.half = Vec2(WidthOf(value) + narrowShare, lineShare) *
               (m_tMesh->size * pageUnits / 2);  // with a blank, or two read as one
    pushed = lag = Vec2(0);
    isNew = true;
    GetNode().SetPosition(oriPos);
    GetNode().SetLocalScale(scaleCuve.At(0));
    shown.push_back(this);
}

void BloodText::LateFrame() {
    if (isNew || arrangedIn != Clock::FrameCount()) ArrangeAll();
}

void BloodText::ArrangeAll() {
    arrangedIn = Clock::FrameCount();
    const Camera* camera = CameraMotion::Main();
    const std::optional<ScreenBox> hero = ScreenBox::OfHero();
    static ScreenRoom room;
    room.Clear();
    BaseBar2D::TakeRoomForPlates(room);
    int newer = 0;
    for (Ref<BloodText>& text : std::views::reverse(shown)) {
        const bool stays = text && camera && text->GetAge() < (newer < throng ? text->staytime : readSeconds);
        if (stays && text->FindPlace(*camera, hero, room)) {
            ++newer;
            room.Take(text->box);
            text->DoUpdate(*camera);
        } else if (const Ref<BloodText> ended = std::exchange(text, nullptr)) {
            ended->isNew = false;
            ResMgr::UnloadCreate(std::exchange(ended->battleRes, nullptr));
        }
    }
    std::erase(shown, nullptr);
}

bool BloodText::FindPlace(const Camera& camera, const std::optional<ScreenBox>& hero, const ScreenRoom& room) {
    const Vec3 start = camera.WorldToScreen(oriPos);
    if (start.z <= 0) return false;
    const auto along = [age = GetAge()](const Curve& curve) { return age < curve.GetEnd() ? curve.At(age) : 0; };
    const Vec2 moved(along(positionXCuve), mRaise ? along(positionYCuve) : -along(positionYCuve));
    box.middle = Vec2(Canvas::ToWorld(Vec2(start))) + moved * pageUnits + pushed;

    const Vec2 before = box.middle;
    const float furthest = std::max(DrawOrder::GetPageSize().x / 2 - edgeButtons - box.half.x, 0.f);
    box.middle.x = std::clamp(box.middle.x, -furthest, furthest);
    if (hero && box.Overlaps(*hero))
        box.middle.x = hero->middle.x + std::copysign(hero->half.x + box.half.x, box.middle.x - hero->middle.x);
    box.middle.y += room.GetRise(box);
    pushed += box.middle - before;
    if (!std::exchange(isNew, false) && glm::distance(box.middle, before) > leastGlide) lag += box.middle - before;
    return pushed.y <= mostPushed && std::abs(pushed.x) <= mostPulled;
}

void BloodText::DoUpdate(const Camera& camera) {
    lag *= std::max(1 - catchUpSpeed * float(Clock::Delta()), 0.f);
    const auto inWorld = [&camera](Vec2 onPage) {
        return camera.ScreenToWorld(Vec3(Canvas::ToScreen(Vec3(onPage, 0)), shownDepth));
    };
    const Vec3 place = inWorld(box.middle - lag);
    GetNode().SetPosition(place);
    GetNode().SetLocalScale(scaleCuve.At(GetAge()) *
                            glm::distance(place, inWorld(box.middle - lag + Vec2(0, pageUnits))));
}

void BloodText::SetAlpha(float alpha) { m_tMesh->color.a = alpha; }

void BloodText::TweenAlpha(float share) { m_tMesh->color.a *= 1 - std::clamp(share, 0.0f, 1.0f); }
