#pragma once
// Whom the game trusts to send it scripts and bundles: the holder of the key whose public half is the setting
// "download.key" (Ed25519, base64). While no key is set, downloads are off: nothing from outside is run or opened.
#include <string_view>

class DownloadKey {
public:
    static bool IsSet();
    // `signature` in base64. False without a key.
    static bool HasSigned(std::string_view content, std::string_view signature);
};
