/*
 * Reads the twelve main positions of a deck record into editable lines, answers questions about
 * them and writes their ids back. The source record is const and shared, so edits stay in the
 * lines until FillProto puts them into a record that the caller supplies. The two constructors
 * that read the record first delegate to the one that refuses null, so the check comes before the
 * first field is read.
 */
#include "features/character/decks/rules/main_deck.h"

#include "engine/errors.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "pmaster/equipment.pb.h"
#include "puser/job.pb.h"

namespace character {
namespace {

// HasValue comes first, so an empty position matches no member. The weapon itself isn't tested;
// callers pass a real piece.
bool IsSameMember(const items::LightweightEquipment& placed, const items::LightweightEquipment& weapon) {
  return placed.HasValue() && placed.Master().member_id() == weapon.Master().member_id();
}

}  // namespace

const items::EquipmentPtr& MainDeckLine::GetByCategory(Category::Enum category) const {
  return positions[DeckConstants::IndexOf(category)];
}

void MainDeckLine::Set(Category::Enum category, items::EquipmentPtr equipment) {
  positions[DeckConstants::IndexOf(category)] = std::move(equipment);
}

MainDeck::MainDeck(std::shared_ptr<const puser::JobDeck> source, AllLines lines)
    : source(std::move(source)), lines(std::move(lines)) {
  // The parameter of the same name has been moved from and is null by now, so the check has to
  // read the member through `this`.
  if (!this->source) throw engine::ArgumentNull("source");
}

MainDeck::MainDeck(std::shared_ptr<const puser::JobDeck> record, const items::LightweightEquipmentRepository& owned)
    : MainDeck(std::move(record), FindEquipment([&owned](uint64_t id) { return owned.FindOrEmpty(id); })) {}

MainDeck::MainDeck(std::shared_ptr<const puser::JobDeck> record, const FindEquipment& find)
    : MainDeck(std::move(record), AllLines()) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories)
      lines[line].Set(category, find(DeckField::Main(line, category).Get(*source)));
  }
}

uint32_t MainDeck::Index() const { return source->idx(); }

std::optional<int> MainDeck::GetIndex(const items::LightweightEquipment& equipment) const {
  // Id 0 would match the first position that also holds a piece with id 0, and a stylish category
  // would make GetByCategory throw.
  if (equipment.Id() == 0 || items::IsStylishEquipment(equipment.Category())) return std::nullopt;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    if (lines[line].GetByCategory(equipment.Category())->Id() == equipment.Id()) return line;
  }
  return std::nullopt;
}

bool MainDeck::HasSameMemberFront(int index, const items::LightweightEquipment& equipment) const {
  if (equipment.Category() != proto::EquipmentGroupCategory::Weapon) return false;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    if (line != index && IsSameMember(*lines[line].Front(), equipment)) return true;
  }
  return false;
}

void MainDeck::RemoveSameMemberRear(const items::LightweightEquipment& equipment) {
  if (equipment.Category() != proto::EquipmentGroupCategory::Weapon) return;
  for (auto& line : lines) {
    // The weapon is matched against armour through the member id of their master data. The first
    // hit gets the empty piece and ends the search.
    if (IsSameMember(*line.Rear(), equipment)) return line.Remove(proto::EquipmentGroupCategory::Armor);
  }
}

uint32_t MainDeck::GetEnhancementRank() const {
  return EquipmentParameter::CalcEnhancementBonusEffectRank(ActiveEquipment(DeckConstants::EquipmentCategories.size()));
}

const pmaster::SpecialEffectRaceBonus& MainDeck::GetSpecialEffectRaceBonus() const {
  // Weapon and armour are the first two equipment categories, so a count of 2 leaves the
  // accessories out.
  constexpr size_t kFrontAndRear = 2;
  return EquipmentParameter::GetSpecialEffectRaceBonus(ActiveEquipment(kFrontAndRear));
}

puser::JobDeck& MainDeck::FillProto(puser::JobDeck& record) const {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories)
      DeckField::Main(line, category).Set(record, lines[line].GetByCategory(category)->Id());
  }
  return record;
}

// The pointers lead into the pieces that the lines hold, so use them before a line changes. A line
// without a front is skipped whole: with all other positions filled and one front missing, a count
// of 4 gives 8 records, not 11.
std::vector<const puser::Equipment*> MainDeck::ActiveEquipment(size_t categoryCount) const {
  std::vector<const puser::Equipment*> records;
  for (const auto& line : lines) {
    if (!line.Front()->HasValue()) continue;
    for (const auto category : std::span(DeckConstants::EquipmentCategories).first(categoryCount)) {
      const auto& piece = line.GetByCategory(category);
      if (piece->HasValue()) records.push_back(&piece->User());
    }
  }
  return records;
}

}  // namespace character
