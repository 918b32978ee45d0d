/*
 * Answers yes or no to whether a piece may leave or enter a slot, and changes no deck. The main
 * deck rules look across all lines, because a front or a member in one line limits the others. The
 * skin rules compare a skin with the front that would wear it, and then with the same position in
 * the other lines. Editors turn a "no" into a refusal, an exception or a skipped candidate.
 */
#include "features/character/decks/rules/deck_validators.h"

#include "features/items/equipment/rules/stylish_position.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"

namespace character {

bool MainDeckValidator::ValidateRemoval(const MainDeck& deck, const items::LightweightEquipment& equipment) {
  if (equipment.Category() != proto::EquipmentGroupCategory::Weapon) return true;
  // Some other front must remain: with fronts 5 and 7, either may go, but with 5 alone the answer
  // is false.
  return std::ranges::any_of(deck.Lines(), [&](const MainDeckLine& line) {
    return line.Front()->HasValue() && line.Front()->Id() != equipment.Id();
  });
}

bool MainDeckValidator::ValidateSameMember(const MainDeck& deck, int index,
                                           const items::LightweightEquipment& equipment) {
  constexpr std::array kCharacters{proto::EquipmentGroupCategory::Weapon, proto::EquipmentGroupCategory::Armor};
  if (std::ranges::count(kCharacters, equipment.Category()) == 0) return true;
  // A pointer to the getter that decides who counts as the same, so that one loop serves both
  // rules.
  const auto identity = IsSameCharacterOpen() ? &pmaster::Equipment::id : &pmaster::Equipment::member_id;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : kCharacters) {
      const auto& placed = deck.GetLine(line).GetByCategory(category);
      const bool isReplaced = line == index && category == equipment.Category();
      if (isReplaced || !placed->HasValue()) continue;
      if (std::invoke(identity, placed->Master()) == std::invoke(identity, equipment.Master())) return false;
    }
  }
  return true;
}

bool MainDeckValidator::IsSameCharacterOpen() {
  return master::MasterUtil::GetConstantValue<int32_t>("deck_same_character_open_flag", 0) == 1;
}

bool SkinValidator::ValidateEquipment(const items::LightweightEquipment& front,
                                      const items::LightweightEquipment& target) {
  const auto &wearer = front.Master(), &skin = target.Master();
  // Zero in the skin's row means no restriction: a skin with gender 2 and member 0 fits each
  // wearer of gender 2.
  return (skin.gender() == 0 || skin.gender() == wearer.gender()) &&
         (skin.member_id() == 0 || skin.member_id() == wearer.member_id());
}

bool SkinValidator::ValidateWeapon(const items::LightweightEquipment& front,
                                   const items::LightweightEquipment& target) {
  if (target.Category() != proto::EquipmentGroupCategory::StylishWeapon &&
      target.Category() != proto::EquipmentGroupCategory::StylishDevice)
    return true;
  const auto wearer = master::Find<pmaster::EquipmentCharacter>(front.Master().equipment_character_id());
  const auto skin = master::Find<pmaster::EquipmentCharacter>(target.Master().equipment_character_id());
  // If either master row is missing, the skin doesn't fit.
  return wearer && skin && wearer->weapon_type() == skin->weapon_type();
}

bool SkinValidator::ValidateOtherEquipped(const SkinDeck& deck, int lineIndex,
                                          const items::LightweightEquipment& target) {
  const SkinPosition position = items::ToStylishFlagPosition(target.Category());
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    // Ids belong to owned pieces, so a second copy of the same skin may be worn in another line.
    if (line != lineIndex && deck.GetLine(line).GetEquipment(position)->Id() == target.Id()) return false;
  }
  return true;
}

}  // namespace character
