/*
 * Asks the configured servers in turn for the time and turns the first answer that is not empty
 * into a date eight hours ahead of universal time. An answer that cannot be read gives 2016-01-01,
 * and no further server is asked.
 */
#include "game/core/framework/spare/DateTimeHelper.h"

#include <algorithm>

#include "engine/base/Strings.h"
#include "engine/device/Settings.h"
#include "engine/net/TcpSocket.h"

namespace {
constexpr int daytimePort = 13;
constexpr double patience = 3;  // seconds for each server

std::string Ask(std::string_view server) {
    const auto parts = Split(server, ':');
    // "host:port" names a port; a bare host gets the Daytime port.
    const int port = parts.size() > 1 ? int(ParseInt(parts[1]).value_or(0)) : daytimePort;
    TcpSocket socket;
    if (!socket.Connect(std::string(parts[0]), port, patience)) return {};
    char buffer[1024];
    std::string answer;
    while (const auto count = socket.Receive(buffer, patience)) {
        if (*count == 0 || answer.size() > sizeof buffer) break;
        answer.append(buffer, *count);
    }
    return answer;
}
}  // namespace

DateTime DateTimeHelper::Read(std::string_view answer) {
    constexpr double east8 = 8 * 3600;
    const auto pieces = Split(Trim(answer), ' ');
    if (pieces.size() >= 3) {
        // The year comes with two digits.
        const std::string day = pieces[1].size() == 8 ? "20" + std::string(pieces[1]) : std::string(pieces[1]);
        // "24-05-03 15:59:58" becomes 2024-05-03 23:59:58.
        if (const auto read = DateTime::Parse(day + " " + std::string(pieces[2]))) return read->AddSeconds(east8);
    }
    return *DateTime::Of(2016, 1, 1);
}

DateTime DateTimeHelper::GetBeijingTime() {
    const std::string servers = Settings::Text("time.daytime");
    for (std::string_view server : Split(servers, ' '))
        if (const std::string answer = server.empty() ? "" : Ask(server); !answer.empty()) return Read(answer);
    return Read({});
}

std::uint32_t DateTimeHelper::GetSeconds(std::int64_t startTicks, double leftSeconds) {
    // With 250.7 seconds given and 100 gone by, 150 are left. The clamp matters because converting
    // a negative or too large double to an unsigned integer is undefined.
    const double left = leftSeconds - (GetBeijingTime() - DateTime(startTicks));
    return std::uint32_t(std::clamp(left, 0.0, 4294967295.0));
}
