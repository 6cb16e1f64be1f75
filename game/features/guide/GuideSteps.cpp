#include "game/features/guide/GuideSteps.h"

#include "game/core/framework/Scope.h"
#include "game/core/widgets/UIEventListener.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int messageAboveStep = 2000;

void PressWidget(const Widget& widget) {
    if (!widget) return;
    const auto* listener = widget->Get<UIEventListener>();
    if (const VoidDelegate click = listener ? listener->onClick : VoidDelegate())
        click(*widget);
    else if (auto* toggle = widget->Get<Toggle>())
        toggle->SetOn(true);
}

// Takes a copy of the row: most actions close the page that offered it.
void TakeStep(GuideSteps::Row row) {
    CNetSys& net = Net();
    if (net.GuildIsDone(row.step) && !GuideSys::IsShowing(row.step)) return;
    // One step shares its message with E_Redpoint, which any page may raise.
    if (int(row.step) + messageAboveStep == int(GameMsgID::E_Redpoint) && !GuideSys::IsShowing(row.step)) return;
    if (row.action)
        row.action();
    else if (row.spot)
        PressWidget(row.spot());
    net.RecordGuidID(row.step);
}
}  // namespace

void GuideSteps::Offer(Scope& scope, std::vector<Row> rows) {
    for (const Row& row : rows) {
        GuideSys::Offer(row.step, scope.GetOwner(), [spot = row.spot] { return spot ? Ref<Node>(spot()) : nullptr; });
        scope.Listen(Notify::Id(int(row.step) + messageAboveStep), [row] { TakeStep(row); });
    }
}
