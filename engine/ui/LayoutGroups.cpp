/*
 * Works out where rows, columns and grids put their children, and what size such a group asks for
 * itself. GetLayoutSize and Apply start from the same list of members, so that what is asked for
 * matches what is placed. Apply handles one axis per call and hands every child to Place, which
 * measures from the left or the top edge. The width has to be applied before the height, since a
 * grid's rows follow from its present width.
 */
#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"

DESCRIBED(LayoutGroup);
DESCRIBED(LineGroup);
DESCRIBED(HorizontalGroup);
DESCRIBED(VerticalGroup);
DESCRIBED(GridGroup);

void LayoutGroup::Describe(Class<LayoutGroup>& c) {
    c.base<Component>()
        .field("gap", &LayoutGroup::gap)
        .property("padding", &LayoutGroup::GetPadding, &LayoutGroup::SetPadding)
        .field("align", &LayoutGroup::align)
        .method("Changed", &LayoutGroup::Changed)
        .method("ApplyHorizontal", &LayoutGroup::ApplyHorizontal)
        .method("ApplyVertical", &LayoutGroup::ApplyVertical);
}

LayoutGroup::LayoutGroup() {
    Rect& rect = *GetNode().GetRect();
    // The first group on a node is the one layouts use; later ones do not replace it.
    if (!rect.group) rect.group = this;
}

std::string LayoutGroup::GetPadding() const {
    return Format("{0} {1} {2} {3}", padding.x, padding.y, padding.z, padding.w);
}
void LayoutGroup::SetPadding(std::string text) {
    // Writes four floats in a row starting at x, so it relies on the members of padding lying side
    // by side in the order x, y, z, w.
    if (!ReadNumbers(text, &padding.x, 4)) Log::Error("padding=\"{0}\" is not left, bottom, right and top", text);
}

std::vector<Rect*> LayoutGroup::GetMembers() const {
    std::vector<Rect*> members;
    for (Node* child : GetNode().GetChildren()) {
        Rect* rect = child->GetRect();
        // Hidden and ignored children take up neither room nor a gap, and the others close up. The
        // order is that of the siblings.
        if (rect && child->IsShown() && !(rect->element && rect->element->ignored)) members.push_back(rect);
    }
    return members;
}

void LayoutGroup::Place(Rect& child, int axis, float start, float size) const {
    Vec2 min = child.GetAnchorMin(), max = child.GetAnchorMax(), position = child.GetAnchoredPosition();
    Vec2 full = child.GetSize();
    full[axis] = size;
    // Both anchors meet on the left or top edge, so the child no longer stretches with its parent
    // along this axis. The other axis keeps its anchors, size and position.
    min[axis] = max[axis] = axis == 0 ? 0.f : 1.f;
    const float pivot = child.GetPivot()[axis];
    // The position is that of the pivot, and y grows upwards. With start 10, size 40 and pivot 0.5
    // this gives 30 from the left, or -30 from the top.
    position[axis] = axis == 0 ? start + size * pivot : -start - size * (1 - pivot);
    child.SetAnchors(min, max);
    child.SetSize(full);
    child.SetAnchoredPosition(position);
}

void LineGroup::Describe(Class<LineGroup>& c) {
    c.base<LayoutGroup>()
        .field("sizesWidth", &LineGroup::sizesWidth)
        .field("sizesHeight", &LineGroup::sizesHeight)
        .field("fillsWidth", &LineGroup::fillsWidth)
        .field("fillsHeight", &LineGroup::fillsHeight)
        .field("backwards", &LineGroup::backwards);
}
void HorizontalGroup::Describe(Class<HorizontalGroup>& c) { c.base<LineGroup>(); }
void VerticalGroup::Describe(Class<VerticalGroup>& c) { c.base<LineGroup>(); }

LayoutSize LineGroup::Ask(const Rect& child, int axis) const {
    const bool sizes = axis == 0 ? sizesWidth : sizesHeight, fills = axis == 0 ? fillsWidth : fillsHeight;
    LayoutSize size;
    if (sizes)
        size = Layout::Ask(child, axis);
    else  // one that fits itself to its content does so after this: its size now is that of the last time
        size.least = size.wanted =
            SizeFitter::Fits(child, axis) ? Layout::Ask(child, axis).wanted : child.GetSize()[axis];
    // With filling on, each child gets a share of at least 1, so all take part; a child that asks
    // for 3 still gets three times as much as one at 1.
    if (fills) size.share = std::max(size.share, 1.f);
    return size;
}

LayoutSize LineGroup::GetLayoutSize(int axis) const {
    LayoutSize total;
    int count = 0;
    for (const Rect* member : GetMembers()) {
        const LayoutSize size = Ask(*member, axis);
        // Sizes add up along the line, while across it the largest counts. Only members along the
        // line are counted, so no gaps are added across. Three children wanting 50, with gap 10
        // and margins of 20 in all, ask for 150 + 20 + 20 = 190.
        if (axis == GetAxis()) {
            total.least += size.least;
            total.wanted += size.wanted;
            ++count;
        } else {
            total.least = std::max(total.least, size.least);
            total.wanted = std::max(total.wanted, size.wanted);
        }
    }
    const float extra = GetMargins(axis) + gap[axis] * float(std::max(count - 1, 0));
    // The share is 0 whatever the children ask for: to get left-over room itself, the group needs
    // an element on its node.
    return {total.least + extra, total.wanted + extra, 0};
}

void LineGroup::Apply(int axis) {
    std::vector<Rect*> members = GetMembers();
    // Also keeps members.size() - 1 below from wrapping round.
    if (members.empty()) return;
    if (backwards) std::reverse(members.begin(), members.end());
    const float room = GetNode().GetRect()->GetSize()[axis] - GetMargins(axis);
    if (axis == GetAxis())
        ApplyAlong(members, room - gap[axis] * float(members.size() - 1));
    else
        ApplyAcross(members, room);
}

void LineGroup::ApplyAlong(const std::vector<Rect*>& members, float room) {
    const int along = GetAxis();
    LayoutSize total;
    std::vector<LayoutSize> sizes;
    for (const Rect* member : members) {
        // The reference is used up before the next emplace_back, which may move the sizes.
        const LayoutSize& size = sizes.emplace_back(Ask(*member, along));
        total = {total.least + size.least, total.wanted + size.wanted, total.share + size.share};
    }
    // Short of room, all shrink towards their least size by the same share.
    const float span = total.wanted - total.least;
    // Two children of least 20 and wanted 60 in a room of 80 get fit (80 - 40) / 80 = 0.5, so 40
    // each. Below the sum of the least sizes fit stays 0 and the line runs over the edge.
    const float fit = span > 0 ? std::clamp((room - total.least) / span, 0.f, 1.f) : 1.f;
    const float left = std::max(room - total.wanted, 0.f);
    const bool given = total.share > 0;
    // Places count from the top but align.y counts from the bottom, hence the reversal.
    const float lead = along == 0 ? align.x : 1 - align.y;
    float at = padding[along == 0 ? 0 : 3] + (given ? 0 : left * lead);
    const bool sizesThem = along == 0 ? sizesWidth : sizesHeight;
    for (std::size_t i = 0; i < members.size(); ++i) {
        // Left-over room of 80 with shares 1 and 3 is split into 20 and 60. Children that are not
        // sized keep their size and are aligned within that extra space instead.
        const float extra = given ? left * sizes[i].share / total.share : 0;
        const float own = Lerp(sizes[i].least, sizes[i].wanted, fit);
        Place(*members[i], along, at + (sizesThem ? 0 : extra * lead), own + (sizesThem ? extra : 0));
        at += own + extra + gap[along];
    }
}

void LineGroup::ApplyAcross(const std::vector<Rect*>& members, float room) {
    const int axis = 1 - GetAxis();
    const bool sizesThem = axis == 0 ? sizesWidth : sizesHeight;
    const float lead = axis == 0 ? align.x : 1 - align.y;
    for (Rect* member : members) {
        const LayoutSize asked = Ask(*member, axis);
        float size = asked.wanted;
        // A child with a share takes the whole room, others no more than they want; neither goes
        // below its least size. The clamp needs least not above wanted, which Layout::Ask ensures.
        if (sizesThem)
            size = asked.share > 0 ? std::max(room, asked.least) : std::clamp(room, asked.least, asked.wanted);
        Place(*member, axis, padding[axis == 0 ? 0 : 3] + (room - size) * lead, size);
    }
}

void GridGroup::Describe(Class<GridGroup>& c) {
    c.base<LayoutGroup>().field("cell", &GridGroup::cell).field("columns", &GridGroup::columns);
}

int GridGroup::GetColumns(float width) const {
    if (columns > 0) return columns;
    // One gap is added to the room because n cells have n - 1 gaps: cells of 100 with gap 10 in
    // 320 give 330 / 110 = 3. The 0.01 keeps rounding from losing the last column. The result is
    // at least 1, as callers divide by it.
    return std::max(int((width - GetMargins(0) + gap.x + 0.01f) / std::max(cell.x + gap.x, 1.f)), 1);
}

LayoutSize GridGroup::GetLayoutSize(int axis) const {
    const int members = int(GetMembers().size());
    const int across = GetColumns(GetNode().GetRect()->GetWidth());
    // A fixed number of columns asks for its full width even with fewer members. Rows round up: 7
    // members in 3 columns give 9 / 3 = 3.
    const int count = axis == 0 ? (columns > 0 ? columns : std::min(members, across)) : (members + across - 1) / across;
    const float size = GetMargins(axis) + float(count) * cell[axis] + float(std::max(count - 1, 0)) * gap[axis];
    return {size, size, 0};
}

void GridGroup::Apply(int axis) {
    const std::vector<Rect*> members = GetMembers();
    const Vec2 size = GetNode().GetRect()->GetSize();
    const int total = int(members.size()), across = GetColumns(size.x);
    // Here only columns that hold something count, so a single short row is aligned by its real
    // width.
    const int count = axis == 0 ? std::min(across, total) : (total + across - 1) / across;
    const float used = float(count) * cell[axis] + float(std::max(count - 1, 0)) * gap[axis];
    const float lead = axis == 0 ? align.x : 1 - align.y;
    const float start = padding[axis == 0 ? 0 : 3] + (size[axis] - GetMargins(axis) - used) * lead;
    for (int i = 0; i < total; ++i) {
        // With 3 columns, member 4 stands in column 1 of row 1, both counted from 0.
        const int place = axis == 0 ? i % across : i / across;
        Place(*members[std::size_t(i)], axis, start + float(place) * (cell[axis] + gap[axis]), cell[axis]);
    }
}
