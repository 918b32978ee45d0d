// Queries on gachas.

#pragma once

#include <cstdint>
#include <string>

namespace pmaster {
class Gacha;
}

namespace master {

// IsSingle and IsLump below each compare with exactly one value, so None fails both.
enum class GachaDailyFree : uint32_t { None = 0, Single = 1, Lump = 2 };
constexpr bool IsSingle(GachaDailyFree free) { return free == GachaDailyFree::Single; }
constexpr bool IsLump(GachaDailyFree free) { return free == GachaDailyFree::Lump; }

// These four return references, so the text isn't the caller's own copy, unlike the string from
// GetEndPeriod.
const std::string& GetTitle(const pmaster::Gacha& gacha);
const std::string& GetDescription(const pmaster::Gacha& gacha);
const std::string& GetIntroduce(const pmaster::Gacha& gacha);
const std::string& GetNotice(const pmaster::Gacha& gacha);
// The text with the gacha's end for players.
std::string GetEndPeriod(const pmaster::Gacha& gacha);

bool IsInSession(const pmaster::Gacha& gacha);
bool IsIncludeFreeLot(const pmaster::Gacha& gacha);
// True if the advertising id is anything but 0.
bool IsAdvertisement(const pmaster::Gacha& gacha);

}  // namespace master
