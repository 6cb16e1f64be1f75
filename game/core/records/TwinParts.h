/*
 * Moves records and lists between twins and protobuf messages, copies nested records and compares
 * them. Nested records go through SGUtils, lists of them one record at a time.
 */
#pragma once
// What the generated converters of the record twins are made of: nested records and lists, one form for all types.
#include <google/protobuf/repeated_field.h>

#include "twins/SGUtils.h"

template <class T, class M>
void PutRecord(const Rec<T>& twin, M& message) {
    if (twin) SGUtils::SafeTo(*twin, message);
}
template <class T, class M>
void PutList(const List<Rec<T>>& twins, google::protobuf::RepeatedPtrField<M>& messages) {
    messages.Reserve(twins.Count());
    // A null twin still adds an empty message, so that the positions of the others stay the same.
    for (const Rec<T>& twin : twins) PutRecord(twin, *messages.Add());
}
template <class T>
void PutList(const List<T>& values, google::protobuf::RepeatedField<T>& out) {
    out.Add(values.begin(), values.end());
}

template <class T, class M>
void TakeList(const google::protobuf::RepeatedPtrField<M>& messages, List<Rec<T>>& twins) {
    twins.reserve(std::size_t(messages.size()));
    // Appends to what `twins` holds already, unlike the form for plain values below, which
    // replaces the list.
    for (const M& message : messages) twins.push_back(SGUtils::ToSafe(message));
}
template <class T>
void TakeList(const google::protobuf::RepeatedField<T>& values, List<T>& out) {
    out.assign(values.begin(), values.end());
}

// Gives a copied record nested twins of its own.
template <class T>
void Detach(Rec<T>& nested) {
    if (nested) nested = SGUtils::Clone(*nested);
}
template <class T>
void Detach(List<Rec<T>>& nested) {
    for (Rec<T>& one : nested) Detach(one);
}

template <class T>
bool SameRecords(const Rec<T>& a, const Rec<T>& b) {
    // Two nulls are equal, and so is a record with itself, without a look at its fields; null
    // differs from a record.
    return a == b || (a && b && SGUtils::Equal(*a, *b));
}
template <class T>
bool SameRecords(const List<Rec<T>>& a, const List<Rec<T>>& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](auto& x, auto& y) { return SameRecords(x, y); });
}
