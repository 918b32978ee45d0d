// The characters that one use of a skill reaches, as the server listed them.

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
  // Support skills have no state name and the character id 0.
  SkillTarget(std::string stateName, std::vector<realtime::messages::SkillUnit> skillUnits, int16_t characterId)
      : stateName(std::move(stateName)), skillUnits(std::move(skillUnits)), characterId(characterId) {}

  // With the target of every hit added and UpdateTarget done. Targets that are not on the field are left out.
  static std::shared_ptr<SkillTarget> Create(std::string stateName,
                                             std::vector<realtime::messages::SkillUnit> skillUnits, int16_t characterId,
                                             const CharacterSupplier& supplier);

  void AddTarget(const ControllerPtr& target);  // once each
  void UpdateTarget();

  const std::string& StateName() const { return stateName; }
  bool IsSkillCutinTarget() const { return isSkillCutinTarget; }  // no target forbids the cut-in
  const std::vector<ControllerPtr>& GetUniqueTargets() const { return targets; }
  std::vector<ControllerPtr> GetUniqueEnemyTargets() const;
  // Those of one unit (-1: all) in the order of their hits. If that is nobody, all targets.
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
