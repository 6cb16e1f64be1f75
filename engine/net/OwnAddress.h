#pragma once
#include <string>

// The device's own IPv4 address: the last one that its host name has, empty when it has none. Waits for the look-up.
std::string FindOwnAddress();
