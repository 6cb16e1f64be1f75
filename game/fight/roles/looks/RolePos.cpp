/*
 * Keeps one node for each kind of anchor in an array indexed by E_RolePos, and gives the model's
 * root where a kind has none. RolePos fills the array when it is created, from markers among the
 * root's children, but leaves alone what is already set. HeroPos adds the anchors inside the skin
 * and searches for these again after each model change. WeaponPos does the like for a weapon, in
 * plain fields that RoleCloth reads to place the fire anchors.
 */
#include "game/fight/roles/looks/RolePos.h"

#include "game/fight/roles/RoleBase.h"

DESCRIBED(RolePos);
DESCRIBED(HeroPos);
DESCRIBED(WeaponPos);

namespace {
using enum E_RolePos;

struct Anchor {
    E_RolePos kind;
    const char* field;  // by which a template may name another node
    const char* marker;
};
// Children of the model's root.
constexpr Anchor ownAnchors[] = {
    {E_Shadow, "shadow", "e_shadow"},
    {E_Body, "body", "e_body"},
    {E_Head, "head", "e_head"},
    {E_Front, "front", "e_front"},
    {E_Foot, "foot", "e_foot"},
    {E_FrontFoot, "frontfoot", "e_frontfoot"},
    {E_BloodBar, "bloodTrans", "bloodBar"},
    {E_Fire, "fireTrans", "e_fire"},
    {E_Fire2, "fire2Trans", "e_fire2"},
    {E_Robot, "robot", "e_robot"},
    {E_CamView, "camView", "LookPos"},
    {E_CamHeadView, "camHeadView", "e_camHeadView"},
};
// Anywhere in a hero's skin.
constexpr std::pair<E_RolePos, const char*> skinAnchors[] = {
    {E_Wing, "wing_pos"}, {E_WeaponL, "weaponL"}, {E_Weapon, "weapon"}};
constexpr Vec3 bodyPlace{0, 1.3f, 0};  // whatever the figure's size
}  // namespace

void RolePos::Describe(Class<RolePos>& c) {
    c.base<Component>();
    // Each anchor becomes a property whose setter goes through SetPos, so a node that the template
    // names is in the array before FindAnchors looks for markers. The kind is copied into the
    // lambdas, as they outlive the loop.
    for (const Anchor& anchor : ownAnchors)
        c.property(
            anchor.field, [kind = anchor.kind](RolePos& self) { return self.anchors[std::size_t(kind)]; },
            [kind = anchor.kind](RolePos& self, Ref<Node> node) { self.SetPos(kind, node); });
}

Node& RolePos::GetPos(E_RolePos kind) const {
    // A kind beyond the array is answered with the root here, whereas SetPos throws for it.
    Node* anchor = std::size_t(kind) < anchors.size() ? anchors[std::size_t(kind)].Get() : nullptr;
    return anchor ? *anchor : GetNode();
}

void RolePos::SetPos(E_RolePos kind, Ref<Node> node) { anchors.at(std::size_t(kind)) = node; }

void RolePos::FindAnchors() {
    // Only empty places are searched for, so a node from the template or from an earlier SetPos
    // wins over the marker.
    for (const Anchor& anchor : ownAnchors)
        if (!anchors[std::size_t(anchor.kind)]) SetPos(anchor.kind, GetNode().Find(anchor.marker));
    if (const Ref<Node> body = anchors[std::size_t(E_Body)]) body->SetLocalPosition(bodyPlace);
}

void HeroPos::Describe(Class<HeroPos>& c) { c.base<RolePos>(); }

void HeroPos::FindAnchors() {
    RolePos::FindAnchors();
    // Unlike the root's own anchors these are overwritten each time, since the nodes found before
    // belong to the skin that was replaced.
    for (const auto& [kind, marker] : skinAnchors) SetPos(kind, GetNode().FindDeep(marker));
    if (!anchors[std::size_t(E_Model)]) SetPos(E_Model, GetNode().FindDeep("model"));
}

// The root may have served another hero, whose skin has gone back to its pool.
void HeroPos::Oninit(RoleBase& role) {
    FindAnchors();
    // RoleCloth hangs its models on these anchors at the same event, so this listener has to run
    // before its own, or they would go to the places of the old skin.
    role.roleChangeModelDispatcher.Add(this, [this] { FindAnchors(); });
}

void WeaponPos::Describe(Class<WeaponPos>& c) {
    c.base<Component>()
        .field("fire", &WeaponPos::fire)
        .field("fire2", &WeaponPos::fire2)
        .field("battle_pos", &WeaponPos::battle_pos)
        .field("no_battle_pos", &WeaponPos::no_battle_pos);
}

void WeaponPos::Created() {
    // As with RolePos, a node set by the template is kept and the search by name only fills the
    // gaps.
    if (!fire) fire = GetNode().FindDeep("fire");
    if (!fire2) fire2 = GetNode().FindDeep("fire2");
    if (!battle_pos) battle_pos = GetNode().FindDeep("battle_pos");
    if (!no_battle_pos) no_battle_pos = GetNode().FindDeep("no_battle_pos");
}
