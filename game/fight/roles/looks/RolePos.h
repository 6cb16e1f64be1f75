#pragma once
// The places on a model where effects, texts, bars, weapons and cameras hang. They are found by the names of its
// markers, unless the template names others.
#include <array>

#include "engine/scene/Describe.h"
#include "game/core/types/TableEnums.h"

class RoleBase;

class RolePos : public Component {
public:
    static void Describe(Class<RolePos>& c);

    Node& GetPos(E_RolePos kind) const;  // the model's root when there is no such anchor
    void SetPos(E_RolePos kind, Ref<Node> node);
    virtual void FindAnchors();
    virtual void Oninit(RoleBase& role) {}
    void Created() override { FindAnchors(); }

protected:
    std::array<Ref<Node>, std::size_t(E_RolePos::E_Model) + 1> anchors;
};

// A hero's hands and back lie in his skin, so they are looked for again whenever that changes.
class HeroPos : public RolePos {
public:
    static void Describe(Class<HeroPos>& c);
    void FindAnchors() override;
    void Oninit(RoleBase& role) override;
};

// On a weapon: where shots leave it, and where it is held. Each may be empty.
class WeaponPos : public Component {
public:
    static void Describe(Class<WeaponPos>& c);
    Ref<Node> fire, fire2, battle_pos, no_battle_pos;
    void Created() override;
};
