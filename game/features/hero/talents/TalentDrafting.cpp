// What helps to lay out a new talent tree. Scripts run it by hand; the game never does.
#include "game/core/rules/AppHelper.h"
#include "game/features/hero/talents/TalentTree.h"
#include "game/player/CNetSys.h"

namespace {
constexpr Vec2 draftStep{100, 50};

std::string GroupName(std::uint32_t firstTalent) { return Format("UITalentGroup_{0}", firstTalent); }
}  // namespace

void TalentItemId::Rename() { GetNode().SetName(Format("UITalentIdBase_{0}", id)); }

// Reads the number between the brackets, so "Item (3)" gives 3. A name without one is logged and
// gives 0, which callers cannot tell from a real "(0)".
int TalentItemId::GetTransIndex(const Ref<Node>& node) {
    const std::string_view name = node->GetName();
    const std::size_t open = name.find('('), close = name.find(')', open);
    if (close != name.npos)
        if (const auto number = ParseInt(name.substr(open + 1, close - open - 1))) return int(*number);
    Log::Info("\"{0}\" has no number in brackets", node->GetName());
    return 0;
}

// Joins this talent with the children of the row that bear the number, in both reach lists and
// without doubling a link. A missing row is skipped.
void TalentItemId::Reach(const Node* row, int number) {
    if (!row) return;
    for (Node* child : row->GetChildren()) {
        TalentItemId* other = child->Get<TalentItemId>();
        if (!other || GetTransIndex(child) != number) continue;
        if (!other->reach.Contains(this)) other->reach.Add(this);
        if (!reach.Contains(other)) reach.Add(other);
    }
}

// Number 3 is joined with 7 in front, 8 in back and 4 in its own row. Only this node's list is
// emptied first, so links that neighbours already hold stay.
void TalentItemId::TodoBase() {
    reach.clear();
    index = GetTransIndex(GetNode());
    Reach(front.Get(), 2 * index + 1);
    Reach(back.Get(), 2 * index + 2);
    Reach(GetNode().GetParent(), index + 1);
}

void TalentItemId::TodoLeft() {
    if (!left) return;
    index = GetTransIndex(GetNode());
    Reach(left.Get(), index - 1);
}

void TalentItemId::TodoClear() {
    id = 0;
    reach.clear();
}

// The twin takes over this node's neighbours, but they get no link back to it.
Ref<TalentItemId> TalentItemId::TodoTanlentId() {
    Node& node = *Node::Create(Replace(GetNode().GetName(), "Item", "Id"), GetNode().GetParent());
    node.Add<Rect>()->SetAnchoredPosition(GetNode().GetRect()->GetAnchoredPosition());
    TalentItemId& twin = *node.Add<TalentItemId>();
    std::tie(twin.id, twin.reach, twin.index, twin.front, twin.back, twin.left, twin.right, twin.line) =
        std::tie(id, reach, index, front, back, left, right, line);
    return &twin;
}

void TalentGroup::UpdateGroupLine() {
    if (GetNode().GetName() != GroupName(CNetSys::rootTalent))
        return Log::Error("只能用在基础节点UITalentGroup_1001上面");
    // Starting from the parent takes in the talents of the sibling groups too.
    DrawLinesTo(GetNode().GetParent()->GetAllBelow<TalentItemId>());
}

// Goes depth first along linkDict. The id is added before going on, so that links leading back to
// it end the walk.
void TalentGroup::GetNode(List<std::uint32_t>& ids, std::uint32_t id) {
    const auto row = AppHelper::GetTalentData(id);
    if (!row || ids.Contains(id)) return;
    ids.Add(id);
    for (const std::uint32_t other : row->linkDict) GetNode(ids, other);
}

void TalentGroup::CleanNodeAndLine() {
    GetNodeAndLine();
    // The lists are emptied before the nodes are destroyed, so they never hold dead ones. The node
    // of item stays, because CreateNodeAndLine copies it.
    for (const Ref<TalentLine>& line : std::exchange(lines, {})) line->GetNode().Destroy();
    for (const Ref<TalentItemId>& node : std::exchange(talentIds, {}))
        if (node != item) node->GetNode().Destroy();
}

void TalentGroup::CreateNodeAndLine() {
    CleanNodeAndLine();
    GetNode().SetName(GroupName(oriId));
    item->id = oriId;
    List<std::uint32_t> ids;
    GetNode(ids, oriId);
    // Starts at 1 because ids[0] is oriId, which item already carries.
    for (int k = 1; k < ids.Count(); ++k) {
        TalentItemId& node = *item->GetNode().Copy(&GetNode())->Get<TalentItemId>();
        node.id = ids[std::size_t(k)];
        node.Rename();
        // Odd k go right and even k left: 1 lands at (100, 50), 2 at (-200, 100) and 3 at (200,
        // 100).
        const int row = k / 2 + 1;
        node.GetNode().SetLocalPosition(Vec3(draftStep * Vec2(k % 2 == 1 ? row : -row, row), 0));
    }
    UpdateLine();
}
