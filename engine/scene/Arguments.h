#pragma once
// The arguments of a script's call. While one stands, whoever reads one of these values, or of their lists, as what it
// is not (a text that is no number, an object of another class, a number below the least) gets a Misread in place of an
// empty value. What is left out, nil or false reads as empty.
#include "engine/base/Common.h"
#include "engine/scene/Value.h"

class Arguments {
public:
    struct Misread : Error {
        Misread(const std::string& place, const std::string& wanted)
            : Error(place + " is not " + wanted), place(place), wanted(wanted) {}
        std::string place;  // "argument 2", "item 3 of argument 1"
        std::string wanted;
    };
    explicit Arguments(std::span<const Value> values);
    ~Arguments();
    Arguments(const Arguments&) = delete;

private:
    std::span<const Value> before;
};
