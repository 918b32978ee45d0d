// Levels, experience, caps and costs of a piece of equipment. These are previews: the server decides every outcome,
// with the same 32-bit and single-precision arithmetic.

#pragma once

#include <cstdint>
#include <span>

#include "scene/args/character_args.h"

namespace puser {
class Equipment;
class Rune;
}  // namespace puser

namespace items {

// ---- levels and experience. `exp` of a record is the total since level 1.

uint32_t LevelMax(const puser::Equipment& equipment);
uint32_t LevelMax(const puser::Equipment& equipment, uint32_t limitBreak);

uint32_t RemainTotalExp(const puser::Equipment& equipment);  // to LevelMax; 0 once it is reached
uint32_t RequiredExp(const puser::Equipment& equipment);     // of the next level; 0 at the cap
uint32_t ExpPerLevel(const puser::Equipment& equipment);     // gathered within the current level
uint32_t CumulativeRequiredExp(uint32_t category, uint32_t rarity, uint32_t level);
uint32_t CumulativeRequiredExp(const puser::Equipment& equipment);

// A copy after `addedExp` more experience. The level stops at the cap, the experience does not.
puser::Equipment CalcLevelExpectancy(const puser::Equipment& equipment, uint32_t addedExp);

uint32_t MaterialExp(const puser::Equipment& material);  // what consuming it gives
// Returns the experience for consuming these owned pieces. Unknown ids are ignored.
uint32_t CalcEquipmentMaterialExp(std::span<const uint64_t> materialIds);
// The price of a level-up before campaign boosts.
uint32_t CostCoin(const puser::Equipment& equipment, uint32_t itemExp, std::span<const uint64_t> materialIds);

// ---- caps

bool IsEnhancedMax(const puser::Equipment& equipment);
uint32_t LimitExceededMax();                              // how many limit breaks a piece can take
bool IsLimitExceeded(const puser::Equipment& equipment);  // whether it can take one now
uint32_t RarityMax(const puser::Equipment& equipment);    // the ceiling of rank-ups

// Whether that blacksmith menu takes the piece as its base. Throws ArgumentOutOfRange for menus without a base piece.
bool CanEnableSubmenu(const puser::Equipment& equipment, scene::BlacksmithSceneParameter::SubTitleType menu);

// Copies for previews and for the "before" side of a result. They lack the enhancement and skin correction rates, and a
// rune lacks its id.
puser::Equipment Clone(const puser::Equipment& equipment);
puser::Rune Clone(const puser::Rune& rune);

}  // namespace items
