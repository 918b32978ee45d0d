// Small decks and a field for tests that need no master data.

#pragma once

#include "features/battle/state/rules/battle_field_data.h"

namespace battle {

// 100 HP, the normal attack 1, and the skills 11 to 13 in slots 1 to 3.
inline CharacterPtr SampleCharacter(int16_t id, uint8_t index, CharacterTypes types = {}) {
  CharacterDefinition definition{.id = id, .deckIndex = index, .types = types};
  for (int slot = 0; slot <= 3; ++slot) {
    SkillData& skill = definition.skills.emplace_back();
    skill.normal = slot == 0;
    skill.id = skill.normal ? 1 : 10 + slot;
    skill.number = skill.normal ? SkillData::NormalAttackNumber : slot;
  }
  return std::make_shared<BattleCharacterData>(definition, 100, 100, realtime::messages::BreakInfo{50, 50, 10, 0});
}

// Two characters; HP potions 1 to 3 of those ranks, with 2, 0 and 5 in stock; rank 2 is chosen.
inline DeckPtr SampleDeck(int16_t id, DeckTypes types = {}, CharacterTypes characterTypes = {}) {
  const std::vector<Potion> potions{{{3, PotionType::Hp, 3, "", 20}, 5},
                                    {{1, PotionType::Hp, 1, "", 20}, 2},
                                    {{9, PotionType::Mp, 2, "", 20}, 9},
                                    {{2, PotionType::Hp, 2, "", 20}, 0}};
  const std::vector characters{SampleCharacter(id, 0, characterTypes), SampleCharacter(id, 1, characterTypes)};
  return std::make_shared<BattleDeckData>(id, 0, characters, types, potions, PotionSetting{PotionType::Hp, true, 2});
}

inline AilmentDataPtr SampleAilment(Ailment ailment, uint32_t priority = 1) {
  AilmentData data;
  data.ailment = ailment;
  data.priority = priority;
  return std::make_shared<const AilmentData>(data);
}

// Three waves, on a stage that allows two continues.
struct SampleField {
  SampleField() {
    for (const auto& deck : {player, ally, enemy, boss}) field.GetTeam(TeamData::IdToTeamNo(deck->id)).Join(deck);
  }

  const DeckPtr player = SampleDeck(1, {.isAllyMember = true, .isPlayer = true, .isActor = true});
  const DeckPtr ally = SampleDeck(2, {.isAllyMember = true, .isActor = true});
  const DeckPtr enemy = SampleDeck(1001);
  const DeckPtr boss = SampleDeck(1002, {}, {.bossType = 1, .isRaid = true});
  BattleCharacterData& hero = player->ActiveCharacter();
  BattleCharacterData& monster = enemy->ActiveCharacter();
  BattleFieldData field{TeamData::Create(), {.continueFlag = 1, .continueCount = 2}, std::vector<WaveData>(3), 1, 0};
};

}  // namespace battle
