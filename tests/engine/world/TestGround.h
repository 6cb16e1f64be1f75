#pragma once
// Small maps for tests: squares of ground, baked as the packer bakes them.
#include <gtest/gtest.h>

#include "engine/world/Nav.h"
#include "tools/packer/navigation/NavBaker.h"

struct TestGround : NavGround {
    // A rectangle of ground made of unit squares, with a height for every point.
    template <class F>
    TestGround& Add(Vec2 low, Vec2 high, F height) {
        const int columns = int(high.x - low.x), rows = int(high.y - low.y), first = int(points.size());
        for (int z = 0; z <= rows; ++z)
            for (int x = 0; x <= columns; ++x) {
                const float px = low.x + float(x), pz = low.y + float(z);
                points.push_back({px, height(px, pz), pz});
            }
        for (int z = 0; z < rows; ++z)
            for (int x = 0; x < columns; ++x) {
                const int a = first + z * (columns + 1) + x, b = a + 1, c = a + columns + 1, d = c + 1;
                for (int point : {a, c, b, b, c, d}) triangles.push_back(point);
            }
        return *this;
    }
    TestGround& Add(Vec2 low, Vec2 high) {
        return Add(low, high, [](float, float) { return 0.0f; });
    }
    int Install() const {
        std::string problem;
        std::optional<std::string> bytes = BakeNavigation(*this, {}, problem);
        EXPECT_TRUE(bytes) << problem;
        return bytes ? Nav::Install(NavData::Make(*bytes)) : 0;
    }
};
