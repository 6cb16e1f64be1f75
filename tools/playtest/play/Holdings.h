#pragma once
// What must be true of a player's records whatever he did. Each check answers what is wrong, or nothing.
#include <cstdint>
#include <map>
#include <string>

class CNetSys;

// His equipment at one moment. Each piece is in one place only, though several suits may wear it.
class Pieces {
public:
    Pieces() = default;
    explicit Pieces(const CNetSys& net);
    std::string FindDoubled() const { return doubled; }
    // A piece of `before` that is gone. With `mayBeTakenApart`, a stored one may go when its material has come.
    std::string FindLost(const Pieces& before, bool mayBeTakenApart) const;

private:
    struct Piece {
        std::uint32_t id;
        bool worn;
    };
    std::map<int, Piece> pieces;                  // by guid
    std::map<std::uint32_t, std::int64_t> stock;  // of the item bag, by item
    std::string doubled;
};

std::string FindCountBelowZero(const CNetSys& net);
// Writes what is queued and reads the files: a field that they hold otherwise than the game does, or a count below 0
// anywhere in them. It takes some milliseconds.
std::string FindFaultInSave(CNetSys& net);
