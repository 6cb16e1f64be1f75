#pragma once
// What stands on a map with its name written in the air above it: transfers and towers.
#include "game/core/framework/Scope.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/fight/maps/placed/Plant2D.h"

class Landmark2D : public Plant2D {
protected:
    void OnClear2D() override;
    // `name` is asked again when the language changes.
    void WriteName(std::function<std::string()> name, TextColor color, Vec3 localPosition);
    Ref<GopoolRes> model, headBar;

private:
    std::optional<Scope> whileNamed;
};

// A portal. Collecting it leads to its map, and who comes from there arrives on it.
class Transfer2D : public Landmark2D {
public:
    static void Describe(Class<Transfer2D>& c);
    std::uint32_t transferID = 0;  // the map; 0 leads back to the offline map

protected:
    std::uint32_t GetPlantID() override { return transferID; }
    void OnPlant(std::uint32_t mapId) override;
    void OnCollect() override;
};

class Tower2D : public Landmark2D {
public:
    static void Describe(Class<Tower2D>& c);
    std::uint32_t towerID = 0;  // a row of the hero table

protected:
    std::uint32_t GetPlantID() override { return towerID; }
    void OnPlant(std::uint32_t heroRow) override;
};
