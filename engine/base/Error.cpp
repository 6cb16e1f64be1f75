/*
 * Turns the calling stack into readable text at the moment an Error is built, with the function
 * names demangled where possible.
 */
#include "engine/base/Error.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdlib>
#include <cstring>
#include <memory>

// The two entries left out are CaptureStack and this constructor.
Error::Error(const std::string& text) : std::runtime_error(text), stack(CaptureStack(2)) {}

std::string ReadableName(const char* mangled) {
    // The result comes from malloc, hence free; it is null when the text is no mangled name, which
    // is then returned as it is.
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                                     &std::free);
    return name ? name.get() : mangled;
}

namespace {
// A line of backtrace_symbols reads "program(_ZFunction+0x12) [0x…]".
std::string ReadableFrame(const char* line) {
    const char* open = std::strchr(line, '(');
    const char* plus = open ? std::strchr(open, '+') : nullptr;
    // A frame without a symbol reads "(+0x12)"; its whole line is kept.
    if (!plus || plus == open + 1) return line;
    return ReadableName(std::string(open + 1, plus).c_str());
}
}  // namespace

std::string CaptureStack(int skip) {
    void* frames[32];
    int count = backtrace(frames, 32);
    // One block holds the array and its lines, so a single free releases both.
    std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(frames, count), &std::free);
    std::string text;
    for (int i = skip; lines && i < count; ++i) text += ReadableFrame(lines.get()[i]) + "\n";
    return text;
}
