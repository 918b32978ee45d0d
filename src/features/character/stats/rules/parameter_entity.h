// Finished stats: those of one deck line, job or piece, and those of a whole deck.

#pragma once

#include <vector>

#include "features/character/stats/rules/calculator.h"

namespace proto {
enum Race_Enum : int;
}

namespace character {

class ParameterEntity {
 public:
  static constexpr int kNoLine = -1;

  ParameterEntity() = default;
  explicit ParameterEntity(const ParameterInputs& inputs, int index = kNoLine);

  const ParameterSet& Parameter() const { return parameter; }
  uint32_t Power() const { return power; }
  // The deck line, 0 to 2, in the player's total; otherwise kNoLine.
  int Index() const { return index; }

 private:
  ParameterSet parameter;
  uint32_t power = 0;
  int index = kNoLine;
};

// The common bonus for the main equipment of all lines. It applies to each line.
struct DeckBonus {
  uint32_t enhancementRank = 0;
  ParameterSet enhancementBonus;
  proto::Race_Enum specialEffectRace = {};
  uint32_t specialEffectRaceBonusPassiveSkillId = 0;
  uint32_t specialEffectRaceEquipmentQuantity = 0;
};

class CompositeParameter {
 public:
  CompositeParameter() = default;
  CompositeParameter(std::vector<ParameterEntity> entities, const DeckBonus& bonus)
      : entities(std::move(entities)), bonus(bonus) {}

  // One for each line that has a main front weapon.
  const std::vector<ParameterEntity>& Entities() const { return entities; }
  const DeckBonus& Bonus() const { return bonus; }
  // The sums over the lines.
  ParameterSet Parameter() const;
  uint32_t Power() const;

 private:
  std::vector<ParameterEntity> entities;
  DeckBonus bonus;
};

}  // namespace character
