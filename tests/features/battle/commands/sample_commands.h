// A player's deck for the command bar.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

// The skill in slot n has the id 11 + n.
inline CharacterPtr CommandCharacter(uint8_t index, const std::vector<int>& slots, int slotNum = 3) {
  CharacterDefinition definition{.id = 1, .deckIndex = index, .jobId = 12, .skillCommandSlotNum = slotNum};
  SkillData& attack = definition.skills.emplace_back();
  attack.normal = true;
  attack.number = SkillData::NormalAttackNumber;
  for (const int slot : slots) {
    SkillData& skill = definition.skills.emplace_back();
    skill.id = 11 + slot;
    skill.number = slot;
    skill.name = "Skill " + std::to_string(skill.id);
    skill.iconName = std::to_string(700000101 + slot * 4);
    skill.mp = 12 + slot * 9;
    skill.level = 1 + slot * 5;
  }
  return std::make_shared<BattleCharacterData>(definition, 100, 100);
}

inline DeckPtr CommandDeck(std::vector<CharacterPtr> characters = {CommandCharacter(0, {0, 1, 2}),
                                                                   CommandCharacter(1, {0, 2}),
                                                                   CommandCharacter(2, {0}, 2)}) {
  const std::vector<Potion> potions{{{1, PotionType::Hp, 1, "Small potion", 20}, 1200},
                                    {{2, PotionType::Hp, 2, "Potion", 20}, 14},
                                    {{3, PotionType::Hp, 3, "Large potion", 20}, 0}};
  return std::make_shared<BattleDeckData>(1, 0, std::move(characters),
                                          DeckTypes{.isAllyMember = true, .isPlayer = true}, potions,
                                          PotionSetting{PotionType::Hp, true, 2});
}

}  // namespace battle
