#pragma once
// Items that lie on the map, with their glow and name. They are only shown: what they stand for is in the bag already.
#include "game/core/types/SGReward.h"
#include "game/fight/maps/placed/Plant2D.h"

class Prop2D : public Plant2D {
public:
    static void Describe(Class<Prop2D>& c);
    std::uint32_t id = 0, quality = 0;  // quality 0 is that of the item's row

protected:
    std::uint32_t GetPlantID() override { return id; }
    void OnPlant(std::uint32_t item) override { Build("prop_", 1); }
    void OnClear2D() override;
    void Build(std::string_view prefix, std::int64_t count);

private:
    Ref<GopoolRes> model, model_fx;
};

// Jumps out of what dropped it, and goes after a while.
class Drop2D : public Prop2D {
public:
    static void Describe(Class<Drop2D>& c);
    static void Throw(const SGReward& reward, const Node& from, Vec3 goal);
    void ReName(std::int64_t count) { plantName += Format("x{0}", count); }

protected:
    void OnPlant(std::uint32_t item) override;
    void OnClear2D() override;

private:
    Routine Lie();
    bool FlyToHero(Vec3 from, float share);
    Ref<GopoolRes> root;  // its own node
    std::int64_t num = 1;
};
