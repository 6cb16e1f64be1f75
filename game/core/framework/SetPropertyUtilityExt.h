#pragma once
// Setters that tell whether anything changed, so that a page redraws only then.
#include "engine/base/Math.h"

class SetPropertyUtilityExt {
public:
    template <class T>
    static bool SetStruct(T& field, const T& value) {
        if (field == value) return false;
        field = value;
        return true;
    }
    template <class T>
    static bool SetClass(T& field, const T& value) {  // of handles: Ref, Rec, shared pointers
        return SetStruct(field, value);
    }
    static bool SetColor(Color& field, const Color& value) { return SetStruct(field, value); }
};
