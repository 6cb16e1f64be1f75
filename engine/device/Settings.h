#pragma once
// What a build is set up with: addresses of services, keys, ids of accounts, which stand-ins serve. Written as lines
// "name = value" in content/settings/*.txt; a value may be empty and holds \n for a line break.
#include <string>
#include <string_view>

class Settings {
public:
    // A name that no file has is logged once and reads as empty or 0.
    static std::string Text(std::string_view name);
    static int Whole(std::string_view name);
    static double Number(std::string_view name);
    static bool Flag(std::string_view name);  // "yes" or "no"
    static bool Has(std::string_view name);

    // Replaces one value until Reload: for tests and the command line.
    static void Set(std::string_view name, std::string_view value);
    static void Reload();
};
