/*
 * Keeps the name of one PEM file, set and read under one lock; empty until set.
 */
#include "engine/net/Certificates.h"

#include <mutex>

namespace {
std::mutex mutex;
std::string& File() {
    // Never deleted, so it outlasts the destruction of other statics.
    static std::string* file = new std::string;
    return *file;
}
}  // namespace

void Certificates::Trust(std::string pemFile) {
    std::lock_guard lock(mutex);
    File() = std::move(pemFile);
}
std::string Certificates::GetFile() {
    std::lock_guard lock(mutex);
    return File();
}
