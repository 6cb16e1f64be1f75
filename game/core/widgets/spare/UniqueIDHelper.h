#pragma once
// Names that occur once, and the digest of a file.
#include <filesystem>
#include <string>

template <class T>
class Class;

class UniqueIDHelper {
public:
    static void Describe(Class<UniqueIDHelper>& c);
    static std::string GetUniqueString();  // "6f9619ff-8b86-4011-b42d-00cf4fc964ff"
    static std::string GetUniqueID();      // 32 hexadecimal digits
    // MD5 in lower case. Empty and a log line when the file cannot be read.
    static std::string GetMD5HashFromFile(const std::filesystem::path& fileName);
};
