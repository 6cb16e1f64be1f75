#pragma once
// Setters that tell whether anything changed, so that a page redraws only then.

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
};
