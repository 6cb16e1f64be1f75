#pragma once
// Makes the twins known to scripts: the generated field list, then what the class adds in a Describe of its own.
#include "engine/scene/Describe.h"

// The operations of records whose headers everybody includes.
struct SGItemOneCS;
struct SGSlotDataCS;
struct SGSkillDataCS;
struct SGActivityGiftOneCS;
void DescribeOperations(Class<SGItemOneCS>& c);
void DescribeOperations(Class<SGSlotDataCS>& c);
void DescribeOperations(Class<SGSkillDataCS>& c);
void DescribeOperations(Class<SGActivityGiftOneCS>& c);

template <class T>
struct TwinRegistration {
    explicit TwinRegistration(const char* name) {
        Classes::Register(name, typeid(T), [](ClassInfo& info) {
            Class<T> c(info);
            c.template constructor<>();
            DescribeTwin(c);
            if constexpr (requires { T::Describe(c); }) T::Describe(c);
            if constexpr (requires { DescribeOperations(c); }) DescribeOperations(c);
        });
    }
};
