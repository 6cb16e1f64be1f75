/*
 * Resolves the host name and writes each address as numeric text over the one before; when the
 * name or the look-up fails, it returns early with nothing to free.
 */
#include "engine/net/OwnAddress.h"

#include <netdb.h>
#include <unistd.h>

std::string FindOwnAddress() {
    char name[NI_MAXHOST] = {}, address[NI_MAXHOST] = {};
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    if (gethostname(name, sizeof name - 1) != 0 || getaddrinfo(name, nullptr, &wanted, &found) != 0) return {};
    for (const addrinfo* each = found; each; each = each->ai_next)
        getnameinfo(each->ai_addr, each->ai_addrlen, address, sizeof address, nullptr, 0, NI_NUMERICHOST);
    freeaddrinfo(found);
    return address;
}
