/*
 * Asks a web service for the device's public address and keeps the answer in IP, which stays empty
 * if the request fails.
 */
#include "game/player/platform/PlatformIP.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "engine/scene/Describe.h"

DESCRIBED(PlatformIP);

void PlatformIP::Describe(Class<PlatformIP>& c) { c.base<Component>().field("IP", &PlatformIP::IP); }

bool PlatformIP::StartIP() {
    IP.clear();
    const std::string service = Settings::Text("address.lookup");
    if (service.empty()) return false;
    Http::Send({.url = service}, this, [this](const HttpCall& call) {
        if (call.Succeeded())
            ParseXml(call.GetBody());
        else
            Log::Warning("the service for public addresses did not answer: {0}", call.GetError());
    });
    return true;
}

// Splitting a="x";b="y"; at the quotes puts x at index 1 and y at index 3, hence the need for more
// than three pieces. An empty answer leaves IP untouched.
bool PlatformIP::ParseXml(std::string_view answer) {
    if (answer.empty()) return false;
    const auto pieces = Split(answer, '"');
    const bool readable = pieces.size() > 3;
    IP = readable ? std::string(pieces[3]) : "none";
    return readable;
}
