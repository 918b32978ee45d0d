// Ids of the sample content in data/world that several tests use. Records that a test writes as text name them as
// numbers.

#pragma once

#include <cstdint>

namespace sample {

// ---- people
inline constexpr uint64_t kMira = 7;          // the sample player
inline constexpr uint64_t kThessaly = 59001;  // leads the sample guild, whose id is 1
inline constexpr uint64_t kFenwick = 59002;   // is in no guild
inline constexpr uint64_t kTamsin = 59101;    // a deputy of the sample guild
inline constexpr uint64_t kGarrick = 59102, kNoor = 59103, kEdda = 59104, kJuno = 59108;  // members

// ---- stages
inline constexpr int32_t kFirstScenario = 111001;  // the story's first stage, without a battle
inline constexpr int32_t kFirstBattle = 111002;    // of the story: three waves
inline constexpr int32_t kOneWaveStage = 111004;   // of the story, for one player
inline constexpr int32_t kBossStage = 112004;      // ends a chapter of the story: three waves, for a party
inline constexpr int32_t kSaleStage = 211005;      // the first victory opens a special sale
inline constexpr int32_t kRaidStage = 3130013;     // "The thunder over the fen"
inline constexpr int32_t kRiskStage = 3210011;     // "The cursed mine"
inline constexpr int32_t kGuildDungeonStage = 3909121;
inline constexpr int32_t kArenaStage = 4400001;
inline constexpr int32_t kWarStage = 2900001, kWarWave = 2900001;  // a battle of a guild war

// ---- items
inline constexpr uint32_t kWhetstone = 5001;
inline constexpr uint32_t kPearl = 8001;
inline constexpr uint32_t kSmallPotion = 13001;
inline constexpr uint32_t kSummoningTicket = 15001;
inline constexpr uint32_t kSwiftPass = 39301;

}  // namespace sample
