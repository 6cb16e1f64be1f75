#pragma once
// Whom the game trusts to send it scripts and bundles: the holder of the key whose public half is the setting
// "download.key" (Ed25519, base64). Without a key nothing that was downloaded is used.
#include <string_view>

class DownloadKey {
public:
    // `signature` in base64.
    static bool HasSigned(std::string_view content, std::string_view signature);
};
