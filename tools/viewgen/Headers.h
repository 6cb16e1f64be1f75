#pragma once
// Which header declares a class: all headers of the engine's interface and of the game are looked through.
#include <filesystem>
#include <map>
#include <string>

class Headers {
public:
    explicit Headers(const std::filesystem::path& source);
    // "game/core/widgets/TabTypeBtn.h"; empty when no header declares it.
    std::string Find(const std::string& className) const;

private:
    void Read(const std::filesystem::path& file, const std::string& name);
    std::map<std::string, std::string> byClass;
};
