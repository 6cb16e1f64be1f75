#pragma once
// The talent tree as it stands on its page: nodes that the page places by hand, and the lines that the table's links
// draw between them.
#include "engine/base/Rec.h"
#include "engine/scene/Component.h"

class TalentRules;
class UITalentItemView;
struct ResTalentData;

// On the node of a UITalentItemView.
class TalentItemId : public Component {
public:
    static void Describe(Class<TalentItemId>& c);
    std::uint32_t id = 0;

    UITalentItemView& GetView() const;
    void InitState(const ResTalentData& row);
    // `level` is that of a player who may learn here; 0 on a tree that is only looked at.
    void SetState(const TalentRules& rules, std::uint32_t level);
    void SetCheckState(bool found);  // by a search

    // For laying out a tree in rows, whose nodes are named "Item (3)", "Item (4)" and so on (TalentDrafting.cpp).
    List<Ref<TalentItemId>> reach;       // the neighbours that were found
    int index = 0;                       // the number in its name
    Ref<Node> front, back, left, right;  // the rows around its own
    Ref<Node> line;
    void Rename();
    static int GetTransIndex(const Ref<Node>& node);  // the number in its name; 0 without one
    void TodoBase();  // finds its neighbours anew: in front, behind and next in its own row
    void TodoLeft();  // adds the one to its left
    void TodoClear();
    Ref<TalentItemId> TodoTanlentId();  // a bare twin in the same place, with "Id" for "Item" in its name

private:
    void Reach(const Node* row, int number);
};

// On the node of a UITalentLineView.
class TalentLine : public Component {
public:
    static void Describe(Class<TalentLine>& c);
    Ref<TalentItemId> front, back;

    void TodoLine();  // lays it from one end to the other
    void SetState(const TalentRules& rules);
};

// Holds the nodes and lines of a tree.
class TalentGroup : public Component {
public:
    static void Describe(Class<TalentGroup>& c);
    std::uint32_t oriId = 0;  // its first talent
    Ref<TalentItemId> item;   // the node of that one, from which others are copied
    Ref<TalentLine> link;     // hidden; lines are copied from it and stand beside it
    List<Ref<TalentItemId>> talentIds;
    List<Ref<TalentLine>> lines;

    void UpdateLine();  // gives every link between two of its nodes a line, and lays all of them
    Ref<TalentItemId> GetTalentItem(std::uint32_t id) const;
    Ref<TalentLine> GetTalentLine(std::uint32_t one, std::uint32_t other) const;  // in either direction

    // For a first draft of a new tree: a node for all that `oriId` leads to, fanned out above the first one
    // (TalentDrafting.cpp).
    void CreateNodeAndLine();
    void CleanNodeAndLine();  // leaves `item` and `link`
    void GetNodeAndLine();    // fills the two lists from what stands below
    using Component::GetNode;
    static void GetNode(List<std::uint32_t>& ids, std::uint32_t id);  // adds all that it leads to, depth first
    // Only for the group of the root: as UpdateLine, and also to the nodes of the groups beside it.
    void UpdateGroupLine();

private:
    void DrawLinesTo(const std::vector<TalentItemId*>& ends);
};
