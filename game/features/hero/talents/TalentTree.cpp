/*
 * Paints a talent tree's nodes and lays the lines between them. TalentGroup gathers nodes and
 * lines from the scene below it, compares the table's links with the lines already standing,
 * copies its hidden `link` for those that lack one, and has each TalentLine lay itself between its
 * two ends. What is learned or ready comes from TalentRules, which nodes and lines are handed anew
 * for each repaint. Everything is matched by a node's `id`, so that has to be set first.
 */
#include "game/features/hero/talents/TalentTree.h"

#include "game/core/framework/CUility.h"
#include "game/features/common/Widgets.h"
#include "game/features/hero/talents/TalentRules.h"
#include "views/uitalent/UITalentItem.h"
#include "views/uitalent/UITalentLine.h"

DESCRIBED(TalentItemId);
DESCRIBED(TalentLine);
DESCRIBED(TalentGroup);

namespace {
constexpr float lineWidth = 10;
constexpr Color learnedWords{1, 0.81f, 0.36f, 1}, readyWords{0.56f, 0.88f, 0.35f, 1}, otherWords{0.7f, 0.62f, 0.52f, 1};

// The side of a square node. Any kind not named here gets the smallest, 76.
float SizeOf(TalentTypeEnum kind) {
    return kind == TalentTypeEnum::E_TalentProfession ? 120 : kind == TalentTypeEnum::E_TalentBig ? 104 : 76;
}
}  // namespace

void TalentItemId::Describe(Class<TalentItemId>& c) {
    c.base<Component>()
        .field("id", &TalentItemId::id)
        .method("SetCheckState", &TalentItemId::SetCheckState)
        .field("front", &TalentItemId::front)
        .field("back", &TalentItemId::back)
        .field("left", &TalentItemId::left)
        .field("right", &TalentItemId::right)
        .field("line", &TalentItemId::line)
        .function("GetTransIndex", &TalentItemId::GetTransIndex)
        .method("TodoBase", &TalentItemId::TodoBase)
        .method("TodoLeft", &TalentItemId::TodoLeft)
        .method("TodoClear", &TalentItemId::TodoClear)
        .method("TodoTanlentId", &TalentItemId::TodoTanlentId)
        .method("Rename", &TalentItemId::Rename);
}

UITalentItemView& TalentItemId::GetView() const { return *Ref<UITalentItemView>(GetNode().Get<UITalentItemView>()); }

// Fills only what depends on the table row. Colours, greying and lock follow the player's progress
// and wait for SetState.
void TalentItemId::InitState(const ResTalentData& row) {
    GetNode().GetRect()->SetSize(Vec2(SizeOf(row.talentTypeEnum)));
    UIManager::Instance()->LoadUITextrue(*GetView().Icon, row.icon_bundle, row.icon_name);
    GetView().Gives->SetText(std::string(Trim(row.desc())));
    SetCheckState(false);
}

void TalentItemId::SetState(const TalentRules& rules, std::uint32_t level) {
    using enum TalentRules::Obstacle;
    // At level 0 neither the ready mark nor the lock can appear, while learned nodes still show as
    // learned.
    const TalentRules::Obstacle obstacle = rules.WhyNotLearn(id, level);
    const bool learned = obstacle == Learned, ready = level > 0 && obstacle == None;
    UITalentItemView& view = GetView();
    view.Fight->Show(learned);
    view.Ready->Show(ready);
    // The lock stands for a missing level alone; a node held back by another obstacle just stays
    // grey with dull words.
    view.LockBtn->Show(level > 0 && obstacle == Level);
    view.Gives->SetColor(learned ? learnedWords : ready ? readyWords : otherWords);
    // A ready node is grey too: the icon takes colour only once learned.
    CUility::TurnUI2Gray(view.Icon, !learned);
}

void TalentItemId::SetCheckState(bool found) { GetView().SelectBg->Show(found); }

void TalentLine::Describe(Class<TalentLine>& c) {
    c.base<Component>()
        .field("front", &TalentLine::front)
        .field("back", &TalentLine::back)
        .method("TodoLine", &TalentLine::TodoLine);
}

void TalentLine::TodoLine() {
    const Node& parent = *GetNode().GetParent();
    // The ends may hang under other parents than the line, so both positions are brought into the
    // space of the line's own parent.
    const Vec2 from(parent.ToLocal(front->GetNode().GetPosition())), to(parent.ToLocal(back->GetNode().GetPosition()));
    const Vec2 way = to - from;
    GetNode().GetRect()->SetSize({lineWidth, glm::length(way)});
    GetNode().SetLocalPosition(Vec3(from + way / 2.f, 0));
    // The strip is upright before it is turned, so the angle is measured from the y axis. A way of
    // (30, 40) gives length 50, a centre (15, 20) from the start and about -37 degrees.
    GetNode().SetLocalEuler(Vec3(0, 0, glm::degrees(std::atan2(-way.x, way.y))));
}

void TalentLine::SetState(const TalentRules& rules) {
    // One learned end shows that the link can be followed, two show it as linked; CanLinkLine
    // stays on beneath LinkedLine.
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
        .method("UpdateGroupLine", &TalentGroup::UpdateGroupLine)
        .method("CreateNodeAndLine", &TalentGroup::CreateNodeAndLine)
        .method("CleanNodeAndLine", &TalentGroup::CleanNodeAndLine)
        .method("GetNodeAndLine", &TalentGroup::GetNodeAndLine);
}

Ref<TalentItemId> TalentGroup::GetTalentItem(std::uint32_t id) const {
    const auto found = std::ranges::find_if(talentIds, [id](const auto& node) { return node->id == id; });
    return found == talentIds.end() ? nullptr : *found;
}

Ref<TalentLine> TalentGroup::GetTalentLine(std::uint32_t one, std::uint32_t other) const {
    // Ordering both pairs makes direction irrelevant: 8 to 5 and 5 to 8 both compare as (5, 8).
    // Lines lacking an end are passed over before their ids are read.
    for (const Ref<TalentLine>& line : lines)
        if (line->front && line->back && std::minmax(line->front->id, line->back->id) == std::minmax(one, other))
            return line;
    return nullptr;
}

void TalentGroup::GetNodeAndLine() {
    talentIds.clear();
    lines.clear();
    for (TalentItemId* node : GetNode().GetAllBelow<TalentItemId>()) talentIds.Add(node);
    // The template is left out, or it would be laid and painted like a real line.
    for (TalentLine* line : GetNode().GetAllBelow<TalentLine>())
        if (line != link.Get()) lines.Add(line);
}

// Only nodes below this group count as ends, so a link that leads out of it gets no line here.
void TalentGroup::UpdateLine() { DrawLinesTo(GetNode().GetAllBelow<TalentItemId>()); }

void TalentGroup::DrawLinesTo(const std::vector<TalentItemId*>& ends) {
    GetNodeAndLine();
    for (const Ref<TalentItemId>& node : talentIds) {
        const auto row = AppHelper::GetTalentData(node->id);
        for (const std::uint32_t other : row ? row->linkDict : List<std::uint32_t>()) {
            const auto end = std::ranges::find(ends, other, &TalentItemId::id);
            // Passes over links whose far node is not among `ends`, and those already drawn, so a
            // repeated call adds no second line.
            if (end == ends.end() || GetTalentLine(node->id, other)) continue;
            Node& copy = *link->GetNode().Copy(link->GetNode().GetParent());
            copy.Show(true);
            // Listed at once, so that when 5 links to 8 and 8 back to 5, the second finds the
            // first one's line.
            const Ref<TalentLine> line = lines.emplace_back(copy.Get<TalentLine>());
            line->front = node;
            line->back = *end;
        }
    }
    // Lines that stood before are laid again as well, which lets them follow nodes that have been
    // moved.
    for (const Ref<TalentLine>& line : lines) line->TodoLine();
}
