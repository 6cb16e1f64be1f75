#pragma once
// Where roles can walk. The packer bakes a mesh for each map; it is installed while the map stands, and every query
// asks the mesh that was installed last. Positions are points on the ground.
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class NavData : public Asset {  // a baked mesh, from the ".nav" entries of a bundle
public:
    static std::shared_ptr<NavData> Load(Bundle& bundle, std::string_view name, std::string bytes);
    // Null and a log line when the bytes are no mesh of this version.
    static std::shared_ptr<NavData> Make(std::string bytes);
    const std::string& GetBytes() const { return bytes; }

private:
    std::string bytes;
};

struct NavPath {
    enum class Result { None, Partial, Full };  // a partial path ends where the way to the wanted point is nearest
    Result result = Result::None;
    std::vector<Vec3> corners;  // the start, every turn, the end

    float GetLength() const;              // on the ground plane
    Vec3 GetPoint(float distance) const;  // so far along the path, or its end
};

class Nav {
public:
    // Answers a handle for Remove, 0 when the data is no mesh.
    static int Install(const std::shared_ptr<NavData>& data);
    static void Remove(int handle);
    static void RemoveAll();
    static bool HasMesh();

    // The nearest walkable point, at most so far away.
    static std::optional<Vec3> FindNearest(Vec3 position, float distance);
    // The nearest point on the rim of the walkable ground.
    static std::optional<Vec3> FindEdge(Vec3 position);
    // Reuses the path's memory. None when an end lies off the mesh by more than half a unit.
    static NavPath::Result FindPath(Vec3 from, Vec3 to, NavPath& path);
    // Adds corners where the ground rises or falls between two turns, for movers that go straight to each corner.
    static void FollowGround(NavPath& path);
    // How far one can walk straight ahead: the wanted point, or the last one before the rim.
    static Vec3 FindLineEnd(Vec3 from, Vec3 to);
};

// Keeps the mesh of its map installed while it is active.
class NavSurface : public Component {
public:
    static void Describe(Class<NavSurface>& c);
    bool HasData() const { return data != nullptr; }
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    std::string asset;  // path of the mesh data
    std::shared_ptr<NavData> data;
    int handle = 0;
};
