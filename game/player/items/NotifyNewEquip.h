#pragma once
// Travels with E_UpdateBagItem, at once, when a single grant has put a new piece into the equipment bag.
#include "engine/base/Rec.h"
#include "game/core/framework/NotifyNet.h"

struct SGItemOneCS;

struct NotifyNewEquip : NotifyNet::Message {
    explicit NotifyNewEquip(Rec<SGItemOneCS> piece) : piece(std::move(piece)) {}
    Rec<SGItemOneCS> piece;
};
