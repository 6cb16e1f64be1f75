#pragma once
// A place for a test's files that no other process uses, so that test programs may run side by side. It lies in memory
// where there is such a folder, since tests flush thousands of files, and is removed when the program ends.
#include <unistd.h>

#include <filesystem>
#include <string>
#include <string_view>

inline std::filesystem::path OwnFolder(std::string_view name) {
    namespace fs = std::filesystem;
    static const struct Root {
        fs::path path = (fs::exists("/dev/shm") ? "/dev/shm" : fs::temp_directory_path()) /
                        ("tarnholt-tests-" + std::to_string(getpid()));
        Root() { fs::remove_all(path), fs::create_directories(path); }
        ~Root() {
            std::error_code ignored;
            fs::remove_all(path, ignored);
        }
    } root;
    return root.path / name;
}
