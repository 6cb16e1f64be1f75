/*
 * Draws talent nodes and the lines that link them, and builds a draft of a whole tree from the
 * talent table. A group collects its nodes and lines from the scene below it, adds lines for
 * linked ids that have none yet, and lets the lines stretch themselves between their two ends.
 * Nodes and lines keep no learned state: SetState derives their look from the TalentRules passed
 * in. The group's lists are a cache, which UpdateLine and CleanNodeAndLine refresh before they use
 * it.
 */
#include "game/features/hero/TalentTree.h"

#include "game/core/framework/CUility.h"
#include "game/features/common/Widgets.h"
#include "game/features/hero/TalentRules.h"
#include "views/uitalent/UITalentItem.h"
#include "views/uitalent/UITalentLine.h"

DESCRIBED(TalentItemId);
DESCRIBED(TalentLine);
DESCRIBED(TalentGroup);

namespace {
constexpr float lineWidth = 10;
constexpr Vec2 draftStep{100, 50};
constexpr Color learnedWords{1, 0.81f, 0.36f, 1}, readyWords{0.56f, 0.88f, 0.35f, 1}, otherWords{0.7f, 0.62f, 0.52f, 1};

float SizeOf(TalentTypeEnum kind) {
    return kind == TalentTypeEnum::E_TalentProfession ? 120 : kind == TalentTypeEnum::E_TalentBig ? 104 : 76;
}
}  // namespace

void TalentItemId::Describe(Class<TalentItemId>& c) {
    c.base<Component>()
        .field("id", &TalentItemId::id)
        .method("SetCheckState", &TalentItemId::SetCheckState)
        .method("Rename", &TalentItemId::Rename);
}

UITalentItemView& TalentItemId::GetView() const { return *Ref<UITalentItemView>(GetNode().Get<UITalentItemView>()); }

void TalentItemId::InitState(const ResTalentData& row) {
    GetNode().GetRect()->SetSize(Vec2(SizeOf(row.talentTypeEnum)));
    UIManager::Instance()->LoadUITextrue(*GetView().Icon, row.icon_bundle, row.icon_name);
    GetView().Gives->SetText(std::string(Trim(row.desc())));
    SetCheckState(false);
}

// The rules name a single obstacle, and None means the talent can be learned now. A level of 0
// hides both the ready mark and the lock. The icon stays gray until the talent is learned, so a
// ready node is told by its mark and the color of its words.
void TalentItemId::SetState(const TalentRules& rules, std::uint32_t level) {
    using enum TalentRules::Obstacle;
    const TalentRules::Obstacle obstacle = rules.WhyNotLearn(id, level);
    const bool learned = obstacle == Learned, ready = level > 0 && obstacle == None;
    UITalentItemView& view = GetView();
    view.Fight->Show(learned);
    view.Ready->Show(ready);
    view.LockBtn->Show(level > 0 && obstacle == Level);
    view.Gives->SetColor(learned ? learnedWords : ready ? readyWords : otherWords);
    CUility::TurnUI2Gray(view.Icon, !learned);
}

void TalentItemId::SetCheckState(bool found) { GetView().SelectBg->Show(found); }
void TalentItemId::Rename() { GetNode().SetName(Format("UITalentIdBase_{0}", id)); }

void TalentLine::Describe(Class<TalentLine>& c) {
    c.base<Component>()
        .field("front", &TalentLine::front)
        .field("back", &TalentLine::back)
        .method("TodoLine", &TalentLine::TodoLine);
}

void TalentLine::TodoLine() {
    const Node& parent = *GetNode().GetParent();
    // The ends may sit under other parents, so both positions are brought into the space of this
    // line's parent, in which SetLocalPosition works.
    const Vec2 from(parent.ToLocal(front->GetNode().GetPosition())), to(parent.ToLocal(back->GetNode().GetPosition()));
    const Vec2 way = to - from;
    GetNode().GetRect()->SetSize({lineWidth, glm::length(way)});
    GetNode().SetLocalPosition(Vec3(from + way / 2.f, 0));
    // At angle 0 the line points up, with its length as its height. A way of (0, 50) gives 0
    // degrees and (100, 0) gives -90. From (0, 0) to (100, 50) the line is about 112 long, lies at
    // (50, 25) and turns by about -63 degrees.
    GetNode().SetLocalEuler(Vec3(0, 0, glm::degrees(std::atan2(-way.x, way.y))));
}

// One learned end is enough for CanLinkLine; with both learned, LinkedLine is shown as well and
// CanLinkLine stays on.
void TalentLine::SetState(const TalentRules& rules) {
    const int learnedEnds = int(rules.IsLearned(front->id)) + int(rules.IsLearned(back->id));
    const Ref<UITalentLineView> view = GetNode().Get<UITalentLineView>();
    view->CanLinkLine->Show(learnedEnds > 0);
    view->LinkedLine->Show(learnedEnds == 2);
}

void TalentGroup::Describe(Class<TalentGroup>& c) {
    c.base<Component>()
        .field("oriId", &TalentGroup::oriId)
        .field("item", &TalentGroup::item)
        .field("link", &TalentGroup::link)
        .method("UpdateLine", &TalentGroup::UpdateLine)
        .method("CreateNodeAndLine", &TalentGroup::CreateNodeAndLine)
        .method("CleanNodeAndLine", &TalentGroup::CleanNodeAndLine)
        .method("GetNodeAndLine", &TalentGroup::GetNodeAndLine);
}

Ref<TalentItemId> TalentGroup::GetTalentItem(std::uint32_t id) const {
    const auto found = std::ranges::find_if(talentIds, [id](const auto& node) { return node->id == id; });
    return found == talentIds.end() ? nullptr : *found;
}

// The ends are compared without regard to order, so a line from 5 to 8 is also found as 8 to 5.
Ref<TalentLine> TalentGroup::GetTalentLine(std::uint32_t one, std::uint32_t other) const {
    for (const Ref<TalentLine>& line : lines)
        if (line->front && line->back && std::minmax(line->front->id, line->back->id) == std::minmax(one, other))
            return line;
    return nullptr;
}

void TalentGroup::GetNodeAndLine() {
    talentIds.clear();
    lines.clear();
    for (TalentItemId* node : GetNode().GetAllBelow<TalentItemId>()) talentIds.Add(node);
    // The template line is left out, so it is not stretched as a link nor destroyed with the
    // others.
    for (TalentLine* line : GetNode().GetAllBelow<TalentLine>())
        if (line != link.Get()) lines.Add(line);
}

void TalentGroup::UpdateLine() {
    GetNodeAndLine();
    for (const Ref<TalentItemId>& node : talentIds) {
        const auto row = AppHelper::GetTalentData(node->id);
        for (const std::uint32_t other : row ? row->linkDict : List<std::uint32_t>()) {
            // Two talents may name each other in their rows. The second one finds the line added
            // for the first, so the pair gets one line. Ids that have no node in this group are
            // skipped.
            if (GetTalentLine(node->id, other) || !GetTalentItem(other)) continue;
            Node& copy = *link->GetNode().Copy(link->GetNode().GetParent());
            // Shown explicitly, so the template itself can stay hidden.
            copy.Show(true);
            const Ref<TalentLine> line = lines.emplace_back(copy.Get<TalentLine>());
            line->front = node;
            line->back = GetTalentItem(other);
        }
    }
    // Lines that were there before are laid out again too, so they follow nodes that have been
    // moved.
    for (const Ref<TalentLine>& line : lines) line->TodoLine();
}

// Walks the links depth first and collects each id once; the Contains check is what ends the
// recursion on links that lead back. If 1 links to 2 and 3, and 2 links to 4, the order is 1, 2,
// 4, 3. An id without a row is dropped and not followed.
void TalentGroup::GetNode(List<std::uint32_t>& ids, std::uint32_t id) {
    const auto row = AppHelper::GetTalentData(id);
    if (!row || ids.Contains(id)) return;
    ids.Add(id);
    for (const std::uint32_t other : row->linkDict) GetNode(ids, other);
}

void TalentGroup::CleanNodeAndLine() {
    GetNodeAndLine();
    for (const Ref<TalentLine>& line : std::exchange(lines, {})) line->GetNode().Destroy();
    // The item is the template that CreateNodeAndLine copies, so it must survive the cleaning.
    for (const Ref<TalentItemId>& node : std::exchange(talentIds, {}))
        if (node != item) node->GetNode().Destroy();
}

void TalentGroup::CreateNodeAndLine() {
    CleanNodeAndLine();
    GetNode().SetName(Format("UITalentGroup_{0}", oriId));
    item->id = oriId;
    List<std::uint32_t> ids;
    GetNode(ids, oriId);
    // Starts at 1 because the first id is oriId, which the template item itself stands for.
    for (int k = 1; k < ids.Count(); ++k) {
        TalentItemId& node = *item->GetNode().Copy(&GetNode())->Get<TalentItemId>();
        node.id = ids[std::size_t(k)];
        node.Rename();
        // The copies alternate right and left in widening rows: k = 1 lands at (100, 50), 2 at
        // (-200, 100), 3 at (200, 100), 4 at (-300, 150).
        const int row = k / 2 + 1;
        node.GetNode().SetLocalPosition(Vec3(draftStep * Vec2(k % 2 == 1 ? row : -row, row), 0));
    }
    UpdateLine();
}
