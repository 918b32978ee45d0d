/*
 * Keeps two things for each line: the skins by position, and a bit flag that tells which positions
 * are shown. Equip and Remove change both together, while the record constructor and FillProto
 * carry them over separately, so a skin that is worn but hidden stays that way.
 */
#include "features/character/decks/rules/skin_deck.h"

#include "features/items/equipment/rules/stylish_position.h"

namespace character {
namespace {

// The enum value serves as the array index. A negative value turns into a huge size_t and throws
// like one that is too large.
size_t SkinIndex(SkinPosition position) {
  const auto index = static_cast<size_t>(position);
  if (index < figures::StylishFlag::Positions.size()) return index;
  throw engine::ArgumentError(engine::Format("Invalid equipment stylish position {0}.", engine::EnumName(position)),
                              "position");
}

}  // namespace

const items::EquipmentPtr& SkinDeckLine::GetEquipment(SkinPosition position) const {
  return positions[SkinIndex(position)];
}

void SkinDeckLine::Equip(const items::EquipmentPtr& equipment) {
  Equip(items::ToStylishFlagPosition(equipment->Category()), equipment);
}

void SkinDeckLine::Equip(SkinPosition position, items::EquipmentPtr equipment) {
  positions[SkinIndex(position)] = std::move(equipment);
  // Sets the bit whatever the piece is, even the empty one, and leaves the other positions' bits
  // alone. Use Remove to empty a position and hide it.
  flag |= figures::StylishFlag::ToBitFlag(position);
}

void SkinDeckLine::Remove(SkinPosition position) {
  positions[SkinIndex(position)] = items::LightweightEquipment::Empty();
  flag &= ~figures::StylishFlag::ToBitFlag(position);
}

void SkinDeckLine::RemoveAll() {
  for (const SkinPosition position : figures::StylishFlag::Positions) Remove(position);
}

SkinDeck::SkinDeck(const puser::JobDeck& record, const FindEquipment& find) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    SkinDeckLine::Positions worn;
    for (const SkinPosition position : figures::StylishFlag::Positions)
      worn[SkinIndex(position)] = find(DeckField::Skin(line, position).Get(record));
    // The flag comes from the record as stored and isn't worked out from the pieces.
    lines[line] = {std::move(worn), static_cast<uint32_t>(DeckField::SkinFlag(line).Get(record))};
  }
}

puser::JobDeck& SkinDeck::FillProto(puser::JobDeck& record) const {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const SkinPosition position : figures::StylishFlag::Positions)
      DeckField::Skin(line, position).Set(record, lines[line].GetEquipment(position)->Id());
    DeckField::SkinFlag(line).Set(record, lines[line].Flag());
  }
  return record;
}

}  // namespace character
