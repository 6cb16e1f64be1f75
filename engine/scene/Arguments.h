#pragma once
// The arguments of a script's call. While one stands, whoever reads one of these values as what it is not (a text that
// is no number, an object of another class) gets a Misread in place of an empty value. What is left out reads as empty.
#include "engine/base/Common.h"
#include "engine/scene/Value.h"

class Arguments {
public:
    struct Misread : Error {
        Misread(std::size_t place, const std::string& wanted)
            : Error("this is not " + wanted), place(place), wanted(wanted) {}
        std::size_t place;  // from 1
        std::string wanted;
    };
    explicit Arguments(std::span<const Value> values);
    ~Arguments();
    Arguments(const Arguments&) = delete;

private:
    std::span<const Value> before;
};
