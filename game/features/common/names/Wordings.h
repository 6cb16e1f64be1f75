#pragma once
// What several pages write in the same way.
#include <cstdint>
#include <string>

class Text;
struct ResMapData;

std::string LevelLabel(std::int64_t level);  // "Lv.12"
std::string ShortDamage(std::uint64_t damage);
std::string ChapterTitle(const ResMapData& map);  // its chapter and its name
std::string GreenOrRed(std::string_view text, bool green);
std::string NeededOfOwned(std::int64_t needed, std::int64_t owned);  // "30/46", red while he is short

// Small print, so that a picture of the page says whose game it shows.
void ShowPlayerId(Text& playerId);
void ShowSignature(Text& playerId, Text& version);
