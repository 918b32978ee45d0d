/*
 * Finds rune rows by group, rarity or slot, and maps material rune types to the messages about
 * their use. GetMaterialText gets the message from GetKey and then localizes it, so it throws for
 * the same types as GetKey.
 */
#include "master/queries/runes.h"

#include "engine/errors.h"
#include "engine/text/names.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "pmaster/rune.pb.h"
#include "proto/enum_item.pb.h"
#include "schema/enumeration.h"

namespace master {

using namespace pmaster;
using Message = proto::RuneMaterialMessage;
using Type = proto::RuneType;

RowPtr<Rune> RuneMaster::FindByGroupIdAndRarity(uint32_t groupId, uint32_t rarity) {
  return FirstWith<&Rune::group_id, &Rune::rarity>(groupId, rarity);
}
RowPtr<RuneRarity> RuneRarityMaster::FindByRarity(uint32_t rarity) { return FirstWith<&RuneRarity::rarity>(rarity); }
List<RuneLv> RuneLvMaster::FindAll(uint32_t rarity) { return SortedBy<&RuneLv::lv>(AllWith<&RuneLv::rarity>(rarity)); }
std::vector<proto::RuneType_Enum> RuneSlotMaster::FindById(uint32_t id) {
  std::vector<proto::RuneType_Enum> types;
  // A slot has one row for each type that it accepts, so several rows share the id. An id without
  // rows gives an empty list.
  for (const auto* slot : AllWith<&RuneSlot::id>(id))
    types.push_back(schema::Known<proto::RuneType_Enum>(slot->rune_type()));
  return types;
}

// Pairs the two enumerations case by case, without relying on equal numeric values, so their
// numbering may differ.
proto::RuneMaterialMessage_Enum GetKey(proto::RuneType_Enum material) {
  switch (material) {
    case Type::NormalMaterial:
      return Message::NormalMaterialMessage;
    case Type::ResistMaterial:
      return Message::ResistMaterialMessage;
    case Type::AlmightyMaterial:
      return Message::AlmightyMaterialMessage;
    case Type::RarityUpMaterialAlmighty:
      return Message::RarityUpMaterialAlmightyMessage;
    case Type::RarityUpMaterialStatusUp:
      return Message::RarityUpMaterialStatusUpMessage;
    case Type::RarityUpMaterialResist:
      return Message::RarityUpMaterialResistMessage;
    case Type::RarityUpMaterialSpecial:
      return Message::RarityUpMaterialSpecialMessage;
    case Type::RarityUpMaterialAttribute:
      return Message::RarityUpMaterialAttributeMessage;
    default:
      // A new material type also ends up here until it gets its own case above, so adding one
      // takes both a message and a case.
      throw engine::InvalidOperation(engine::EnumName(material) + " is not material type.");
  }
}
const std::string& GetMaterialText(proto::RuneType_Enum material) { return Localize(GetKey(material)); }

}  // namespace master
