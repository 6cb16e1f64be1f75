#pragma once
// The device's public address, as a web service sees it: statistics of advertisements ask for it. Looked up once when
// the game starts, if the setting "address.lookup" names such a service.
#include <string>

#include "game/core/framework/Singleton.h"

class PlatformIP : public TUSingleton<PlatformIP> {
public:
    static void Describe(Class<PlatformIP>& c);
    std::string IP;  // empty until it is known, "none" when the service answers something else

    bool StartIP();  // false when there is nobody to ask
    // Takes the answer, a line of script: the address is its second text in quotes.
    bool ParseXml(std::string_view answer);
};
