// The main positions of a deck, for editing: three lines of a weapon (the front), an armour (the rear) and two
// accessories. An editor changes it, fills it into a copy of the record and sends that.

#pragma once

#include <optional>

#include "features/character/decks/rules/deck_constants.h"
#include "features/character/decks/rules/deck_fields.h"

namespace items {
class LightweightEquipmentRepository;
}  // namespace items
namespace pmaster {
class SpecialEffectRaceBonus;
}  // namespace pmaster

namespace character {

// An empty position holds LightweightEquipment::Empty(), never null. Stylish categories throw ArgumentError.
class MainDeckLine {
 public:
  using Category = proto::EquipmentGroupCategory;

  MainDeckLine() { positions.fill(items::LightweightEquipment::Empty()); }
  MainDeckLine(items::EquipmentPtr front, items::EquipmentPtr rear, items::EquipmentPtr accessory1,
               items::EquipmentPtr accessory2)
      : positions{std::move(front), std::move(rear), std::move(accessory1), std::move(accessory2)} {}

  const items::EquipmentPtr& Front() const { return GetByCategory(Category::Weapon); }
  const items::EquipmentPtr& Rear() const { return GetByCategory(Category::Armor); }
  const items::EquipmentPtr& Accessory1() const { return GetByCategory(Category::Accessory1); }
  const items::EquipmentPtr& Accessory2() const { return GetByCategory(Category::Accessory2); }
  const items::EquipmentPtr& GetByCategory(Category::Enum category) const;

  void Set(Category::Enum category, items::EquipmentPtr equipment);  // may be the empty piece
  void Equip(const items::EquipmentPtr& equipment) { Set(equipment->Category(), equipment); }
  void Remove(Category::Enum category) { Set(category, items::LightweightEquipment::Empty()); }

 private:
  std::array<items::EquipmentPtr, DeckConstants::EquipmentCategories.size()> positions;
};

class MainDeck {
 public:
  using AllLines = std::array<MainDeckLine, DeckConstants::Lines>;

  MainDeck(std::shared_ptr<const puser::JobDeck> source, AllLines lines);
  // The record's main positions. Pieces that the player no longer owns are empty.
  MainDeck(std::shared_ptr<const puser::JobDeck> source, const items::LightweightEquipmentRepository& owned);
  MainDeck(std::shared_ptr<const puser::JobDeck> source, const FindEquipment& find);

  const std::shared_ptr<const puser::JobDeck>& Source() const { return source; }
  uint32_t Index() const;  // among the job's decks, from 1

  const AllLines& Lines() const { return lines; }
  // Throws ArgumentOutOfRange.
  MainDeckLine& GetLine(int index) { return lines[CheckLineIndex(index)]; }
  const MainDeckLine& GetLine(int index) const { return lines[CheckLineIndex(index)]; }
  // The line that holds the piece.
  std::optional<int> GetIndex(const items::LightweightEquipment& equipment) const;

  // Whether the front of another line shows the same character, who may be in a deck only once.
  bool HasSameMemberFront(int index, const items::LightweightEquipment& equipment) const;
  // Removes the first rear that shows the same character as this weapon.
  void RemoveSameMemberRear(const items::LightweightEquipment& equipment);

  // Lines without a front don't count for these two.
  uint32_t GetEnhancementRank() const;
  const pmaster::SpecialEffectRaceBonus& GetSpecialEffectRaceBonus() const;  // an empty record without a bonus

  // Writes the twelve positions and leaves the other fields alone.
  puser::JobDeck& FillProto(puser::JobDeck& record) const;

 private:
  std::vector<const puser::Equipment*> ActiveEquipment(size_t categoryCount) const;

  std::shared_ptr<const puser::JobDeck> source;
  AllLines lines;
};

}  // namespace character
