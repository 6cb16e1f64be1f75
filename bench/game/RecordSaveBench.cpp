/*
 * Builds one large equipment bag and times its signing and encoding in memory. The bag is made
 * once, outside the timed loop; each round changes only its checksum, so all rounds do the same
 * work.
 */
#include <benchmark/benchmark.h>

#include "game/core/records/RecordCodec.h"
#include "game/core/records/WireWriter.h"
#include "twins/items.h"

namespace {
Rec<SGBagEquipCS> FullBag() {
    auto bag = Rec<SGBagEquipCS>::Make();
    bag->baseCS = Rec<SGGameBaseCS>::Make();
    bag->baseCS->key = "abcdefgh";
    for (int piece = 0; piece < 1000; ++piece) {
        auto item = Rec<SGItemOneCS>::Make();
        item->guid = 70000000 + piece;
        item->id = 500000u + std::uint32_t(piece);
        item->num = 1;
        item->quality = 5;
        item->use_skill = item->hole_color = {1, 2, 3, 4, 1, 2};
        // Four affixes go to equip_attr and the other eight to wash_attr, which makes 12,000 in
        // the whole bag.
        for (int line = 0; line < 12; ++line) {
            auto affix = Rec<SGKeyValue>::Make(900000u + std::uint32_t(line), 12.5f);
            affix->level = 3;
            affix->fixed_value = true;
            affix->impact_tags = {3, 5};
            (line < 4 ? item->equip_attr : item->wash_attr).Add(affix);
        }
        bag->array.Add(item);
    }
    return bag;
}

// What a frame pays for saving a full equipment bag; the file is written by another thread.
void RecordSave(benchmark::State& state) {
    const Rec<SGBagEquipCS> bag = FullBag();
    std::string bytes;
    for (auto _ : state) {
        // The checksum is part of the encoded record, so it is emptied before hashing; otherwise
        // each round would hash the result of the last. The second encoding then carries the new
        // checksum.
        bag->baseCS->md5.clear();
        bag->baseCS->md5 = RecordCodec::GetDataMD5(WireWriter::Encode(*bag), bag->baseCS->key);
        bytes = WireWriter::Encode(*bag);
    }
    state.counters["bytes"] = double(bytes.size());
}
BENCHMARK(RecordSave)->Unit(benchmark::kMillisecond);
}  // namespace
