#pragma once
// Holders for player records. A page may keep a record that the authority has dropped, and two holders see the
// same one. Following an empty Rec or a wrong index throws a named Error instead of ending the program.
#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Format.h"

namespace detail {
// Apart from the checks, so that these stay short enough to be compiled into their callers.
[[noreturn]] void ThrowAbsent(const char* type);
[[noreturn]] void ThrowIndex(std::size_t index, std::size_t size);
}  // namespace detail

template <class T>
class Rec {
public:
    Rec() = default;
    Rec(std::nullptr_t) {}
    Rec(std::shared_ptr<T> record) : record(std::move(record)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Rec(const Rec<U>& other) : record(other.Shared()) {}

    template <class... Args>
    static Rec Make(Args&&... args) {
        return Rec(std::make_shared<T>(std::forward<Args>(args)...));
    }
    T* Get() const { return record.get(); }
    T* operator->() const {
        if (!record) detail::ThrowAbsent(typeid(T).name());
        return record.get();
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return record != nullptr; }
    const std::shared_ptr<T>& Shared() const { return record; }
    bool operator==(const Rec& other) const { return record == other.record; }
    bool operator==(std::nullptr_t) const { return !record; }

private:
    std::shared_ptr<T> record;
};

// A vector whose indices are checked. Everything else is the vector's.
template <class T>
class List : public std::vector<T> {
public:
    using Base = std::vector<T>;
    using Base::Base;
    List(const Base& other) : Base(other) {}
    List(Base&& other) : Base(std::move(other)) {}

    typename Base::reference operator[](std::size_t index) {
        Check(index);
        return Base::operator[](index);
    }
    typename Base::const_reference operator[](std::size_t index) const {
        Check(index);
        return Base::operator[](index);
    }
    int Count() const { return int(this->size()); }
    void Add(T value) { this->push_back(std::move(value)); }
    void RemoveAt(std::size_t index) {
        Check(index);
        this->erase(this->begin() + std::ptrdiff_t(index));
    }
    // Removes the first element equal to the value.
    bool Remove(const T& value) {
        auto found = std::find(this->begin(), this->end(), value);
        if (found == this->end()) return false;
        this->erase(found);
        return true;
    }
    bool Contains(const T& value) const { return std::find(this->begin(), this->end(), value) != this->end(); }

private:
    void Check(std::size_t index) const {
        if (index >= this->size()) detail::ThrowIndex(index, this->size());
    }
};
