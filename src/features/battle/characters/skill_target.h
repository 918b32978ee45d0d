// The characters that a skill hits, as the server has listed them.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "figures/actions/command_provider.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class BattleCharacterController;
class CharacterSupplier;
using ControllerPtr = std::shared_ptr<BattleCharacterController>;

class SkillTarget final : public figures::ISkillTargets {
 public:
  // For support skills, `stateName` is empty and `characterId` is 0.
  SkillTarget(std::string stateName, std::vector<realtime::messages::SkillUnit> skillUnits, int16_t characterId)
      : stateName(std::move(stateName)), skillUnits(std::move(skillUnits)), characterId(characterId) {}

  // Creates the object with the targets of all hits, without those that aren't on the field.
  static std::shared_ptr<SkillTarget> Create(std::string stateName,
                                             std::vector<realtime::messages::SkillUnit> skillUnits, int16_t characterId,
                                             const CharacterSupplier& supplier);

  void AddTarget(const ControllerPtr& target);  // ignores a target that was added before
  void UpdateTarget();

  const std::string& StateName() const { return stateName; }
  bool IsSkillCutinTarget() const { return isSkillCutinTarget; }  // false if a target forbids the cut-in
  const std::vector<ControllerPtr>& GetUniqueTargets() const { return targets; }
  std::vector<ControllerPtr> GetUniqueEnemyTargets() const;
  // Returns the targets of a skill unit in the order of its hits, or of all units for -1. Returns all targets if none
  // matches.
  std::vector<ControllerPtr> GetExtractTargets(int unit, figures::OperationType type,
                                               std::span<const figures::OperationType> ignored = {}) const;

  std::vector<figures::TargetCharacter> UniqueTargets() const override;
  std::vector<figures::TargetCharacter> UniqueEnemyTargets() const override;
  std::vector<figures::TargetCharacter> ExtractTargets(int unit, figures::OperationType type,
                                                       std::span<const figures::OperationType> ignored) const override;

 private:
  std::string stateName;
  std::vector<realtime::messages::SkillUnit> skillUnits;
  int16_t characterId;
  std::vector<ControllerPtr> targets;
  bool isSkillCutinTarget = false;
};

}  // namespace battle
