// Queries on runes, their levels and slots.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class Rune;
class RuneLv;
class RuneRarity;
}  // namespace pmaster
namespace proto {
enum RuneMaterialMessage_Enum : int;
enum RuneType_Enum : int;
}  // namespace proto

namespace master {

struct RuneMaster {
  // Returns the group's rune with that rarity.
  static RowPtr<pmaster::Rune> FindByGroupIdAndRarity(uint32_t groupId, uint32_t rarity);
};

struct RuneRarityMaster {
  static RowPtr<pmaster::RuneRarity> FindByRarity(uint32_t rarity);
};

struct RuneLvMaster {
  static List<pmaster::RuneLv> FindAll(uint32_t rarity);  // sorted by level
};

struct RuneSlotMaster {
  // The rune types that fit into the slot.
  static std::vector<proto::RuneType_Enum> FindById(uint32_t id);
};

// The message about the use of a material rune; throws InvalidOperation for other runes.
proto::RuneMaterialMessage_Enum GetKey(proto::RuneType_Enum material);
const std::string& GetMaterialText(proto::RuneType_Enum material);

}  // namespace master
