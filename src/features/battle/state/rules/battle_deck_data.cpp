/*
 * Keeps the members, potions and targets of one participant consistent and looks them up. Members
 * are found by their own deckIndex, not by their place in the vector, and the active character is
 * resolved through the same search. Potion commands are built on the deck's own potion list, which
 * therefore has to stay in place.
 */
#include "features/battle/state/rules/battle_deck_data.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {

// Clears only the sides that point at this deck, so a target on another deck survives.
void TargetData::Detach(int16_t id) {
  if (allyId.Value() == id) allyId = 0;
  if (enemyId.Value() == id) enemyId = 0;
}

void TargetData::Reset() {
  enemyId = 0;
  allyId = 0;
}

void RecieveTargetData::SetBossHateTarget(int index, bool value) {
  // Stored before the event, so an observer that asks IsBossHateTarget already gets the new value.
  // An entry set to false stays in the map.
  targets[index] = value;
  (value ? on : off).OnNext(index);
}

BattleDeckData::BattleDeckData(int16_t id, uint8_t activeIndex, std::vector<CharacterPtr> members, DeckTypes types,
                               std::vector<Potion> stock, std::optional<PotionSetting> hpPotionSetting,
                               BattleProfileData profile)
    : id(id),
      types(types),
      characters(std::move(members)),
      activeIndex(activeIndex),
      isAI(!types.isActor),
      profile(std::move(profile)),
      potions(std::move(stock)) {
  // Checks the member, because the parameter `members` has been moved from.
  if (characters.empty()) {
    throw engine::ArgumentError(engine::Format("Battle character is null or empty. ID:{0}.", id), "characters");
  }
  // Passes the member `potions`, since `stock` is empty-handed after the move. Without a setting
  // the deck has no potion command.
  if (hpPotionSetting) commandDataPotions.emplace_back(*hpPotionSetting, potions);
}

BattleCharacterData& BattleDeckData::FindCharacter(int deckIndex) const {
  if (const auto character = TryFindCharacter(deckIndex)) return *character;
  throw engine::ArgumentError(engine::Format("Character not found. ID:{0}, Index:{1}.", id, deckIndex), "index");
}

CharacterPtr BattleDeckData::TryFindCharacter(int deckIndex) const {
  for (const auto& character : characters) {
    if (character->deckIndex == deckIndex) return character;
  }
  return nullptr;
}

// Only stone counts here. A frozen character that isn't dead makes the result false, unlike in
// IsIllnessStone.
bool BattleDeckData::IsAllDeadOrStone() const {
  return std::ranges::all_of(characters, [](const auto& each) { return each->IsDead() || each->ailment.IsStone(); });
}

int BattleDeckData::GetAliveCount() const {
  return static_cast<int>(std::ranges::count_if(characters, [](const auto& each) { return !each->IsDead(); }));
}

Potion* BattleDeckData::FindPotion(uint32_t itemId) {
  const auto found = std::ranges::find(potions, itemId, [](const Potion& potion) { return potion.data.id; });
  return found == potions.end() ? nullptr : &*found;
}

CommandDataPotion* BattleDeckData::FindPotionCommand(PotionType type) {
  const auto found = std::ranges::find(commandDataPotions, type, &CommandDataPotion::Type);
  return found == commandDataPotions.end() ? nullptr : &*found;
}

}  // namespace battle
