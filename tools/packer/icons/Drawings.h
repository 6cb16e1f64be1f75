#pragma once
// The icon collection that tools/fetch-icons brings: silhouettes by name, each drawn in a box of 512 × 512.
#include <map>
#include <memory>
#include <string>

#include "tools/packer/Packer.h"

class Drawings {
public:
    // Read once for all bundles.
    static std::shared_ptr<const Drawings> Read(PackJob& job);
    // SVG paths without a colour of their own; null when there is no such drawing.
    const std::string* Find(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> bodies;
};
