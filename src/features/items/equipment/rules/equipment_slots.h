// The slots of a piece of equipment: seven for runes (the last is the extra slot), three options, three weapon skills.

#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/checked.h"
#include "features/items/equipment/rules/rune_table.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Equipment;
class Rune;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

inline constexpr int kRuneSlotCount = 7;

std::array<uint64_t, kRuneSlotCount> GetRuneIds(const puser::Equipment& equipment);  // 0 where a slot is empty
uint64_t GetRuneId(const puser::Equipment& equipment, int slot);                     // 0 outside the slots too
std::vector<uint64_t> GetEquipRuneIds(const puser::Equipment& equipment);            // without the empty slots
bool AnyEquipRune(const puser::Equipment& equipment);

// How many slots its rarity and limit breaks have opened.
int RuneSlotNum(const puser::Equipment& equipment);
// The first slot that holds the rune; id 0 finds the first empty one.
std::optional<int> GetEquipRuneSlotIndex(const puser::Equipment& equipment, uint64_t runeId);
// The first open, empty slot that takes the type.
std::optional<int> GetRuneSlotIndex(const puser::Equipment& equipment, proto::RuneType::Enum type);

// A slot as the detail panels show it.
struct EquipmentRune {
  proto::RuneSlotType::Enum slotType = proto::RuneSlotType::None;
  engine::CheckedShared<const puser::Rune> userRune;  // both null when the slot is empty or its rune unknown
  engine::Checked<const pmaster::Rune> masterRune;

  static std::array<EquipmentRune, kRuneSlotCount> Create(const puser::Equipment& equipment,
                                                          const pmaster::Equipment& master, const RuneTable& runes);
};

std::array<uint32_t, 3> GetParamOptions(const puser::Equipment& equipment);  // 0 where it has none
bool HasParamOption(const puser::Equipment& equipment);

// Their levels are app::GetSkillLevels.
std::array<float, 3> GetSkillCorrectionRates(const puser::Equipment& equipment);
bool HasWeaponSkill(const puser::Equipment& equipment);

}  // namespace items
