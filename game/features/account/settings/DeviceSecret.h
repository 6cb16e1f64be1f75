#pragma once
// Keeps a secret in the preferences, which are a plain text file: enciphered under a key that comes from this device,
// so that a copy of the file is of no use elsewhere.
#include <string>
#include <string_view>

class DeviceSecret {
public:
    static std::string Seal(std::string_view secret);
    static std::string Open(std::string_view sealed);  // empty for what this device did not seal
};
