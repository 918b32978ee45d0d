// Where the positions of a deck are in its flat record. Lines and slots are counted from 0.

#pragma once

#include <cstdint>
#include <functional>

#include "features/items/equipment/rules/lightweight_equipment.h"
#include "figures/avatars/stylish_flag.h"

namespace google::protobuf {
class FieldDescriptor;
}  // namespace google::protobuf
namespace puser {
class JobDeck;
}  // namespace puser

namespace character {

using DeckRecord = std::shared_ptr<const puser::JobDeck>;
using DeckCategory = proto::EquipmentGroupCategory::Enum;
using SkinPosition = figures::StylishFlag::Position;

// The piece with that id, among those of the deck's owner; the empty piece for 0 and for what they don't own.
using FindEquipment = std::function<items::EquipmentPtr(uint64_t id)>;

class DeckField {
 public:
  static DeckField Main(int line, DeckCategory category);
  static DeckField Sub(int line, DeckCategory category, int slot);
  static DeckField Skin(int line, SkinPosition position);
  static DeckField SkinFlag(int line);

  uint64_t Get(const puser::JobDeck& record) const;
  void Set(puser::JobDeck& record, uint64_t value) const;

 private:
  explicit DeckField(const std::string& name);

  const google::protobuf::FieldDescriptor* field;
};

// Returns `index`, or throws ArgumentOutOfRange.
int CheckLineIndex(int index);

}  // namespace character
