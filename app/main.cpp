#include "engine/base/Log.h"

int main() {
    Log::Info("tarnholt");
    return 0;
}
