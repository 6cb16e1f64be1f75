// pack OUT CONTENT…: packs content folders into bundles; later folders are laid over earlier ones.
#include <cstdio>

#include "tools/packer/Packer.h"

// Asked by the leak sanitizer: the font library keeps its lists until the process ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr, "pack OUT CONTENT…\n");
        return 2;
    }
    PackResult result = Packer::Pack({arguments + 2, arguments + count}, arguments[1]);
    for (const std::string& message : result.messages) std::fprintf(stderr, "%s\n", message.c_str());
    if (result.written > 0) std::printf("packed %d of %d bundles\n", result.written, result.bundles);
    return result.good ? 0 : 1;
}
