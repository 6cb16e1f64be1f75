#pragma once
// Whom secure connections trust: the certificates of the system and, for a private server, one more file of them.
#include <string>

class Certificates {
public:
    static void Trust(std::string pemFile);  // an empty name leaves the system's alone
    static std::string GetFile();
};
