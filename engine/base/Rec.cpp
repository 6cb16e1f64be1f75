/*
 * Throws the errors for an empty Rec and a List index out of range.
 */
#include "engine/base/Rec.h"

void detail::ThrowAbsent(const char* type) { throw Error("an absent record was followed: " + ReadableName(type)); }

void detail::ThrowIndex(std::size_t index, std::size_t size) {
    // A negative index arrives as a huge unsigned number; the cast prints it as -1 again.
    throw Error(Format("index {0} in a list of {1}", std::int64_t(index), size));
}
