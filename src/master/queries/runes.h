// Runes: their kinds, levels and slots.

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
  // What a rune of the group becomes at that rarity.
  static RowPtr<pmaster::Rune> FindByGroupIdAndRarity(uint32_t groupId, uint32_t rarity);
};

struct RuneRarityMaster {
  static RowPtr<pmaster::RuneRarity> FindByRarity(uint32_t rarity);
};

struct RuneLvMaster {
  static List<pmaster::RuneLv> FindAll(uint32_t rarity);  // by level; the last is the highest
};

struct RuneSlotMaster {
  // The types that fit into the slot.
  static std::vector<proto::RuneType_Enum> FindById(uint32_t id);
};

// What a material rune is good for; InvalidOperation for any other.
proto::RuneMaterialMessage_Enum GetKey(proto::RuneType_Enum material);
const std::string& GetMaterialText(proto::RuneType_Enum material);

}  // namespace master
