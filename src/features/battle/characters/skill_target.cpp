/*
 * Turns the hits that the server lists for a skill into a list of distinct characters, and answers
 * queries on it. `Create` collects the targets in the order of the hits and then works out whether
 * the cut-in may be shown. The `Get...` methods select controllers for battle code, while their
 * counterparts without the prefix pass the same selection through `DescribeTargets` for code that
 * knows only the figures interface.
 */
#include "features/battle/characters/skill_target.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/state/rules/team_data.h"

namespace battle {
namespace {

using figures::OperationType;
using figures::TargetCharacter;

// Compares pointers, not ids. The search is linear and keeps the order of first appearance.
void AddOnce(std::vector<ControllerPtr>& list, const ControllerPtr& controller) {
  if (std::ranges::find(list, controller) == list.end()) list.push_back(controller);
}

// Takes a snapshot: positions and scales are those at the time of the call, so a caller that needs
// current values has to ask again. A released character is still described, but its `modelLocator`
// is null, which users of the result must check.
std::vector<TargetCharacter> DescribeTargets(const std::vector<ControllerPtr>& controllers) {
  std::vector<TargetCharacter> described;
  for (const ControllerPtr& target : controllers) {
    described.push_back({.id = target->GetId(),
                         .isPlayer = target->Deck()->IsPlayer(),
                         .isAllyMember = target->Deck()->types.isAllyMember,
                         .modelLocator = target->IsReleased() ? nullptr : &target->ModelLocator(),
                         .basePosition = target->GetBasePosition(),
                         .waveInitialPosition = target->waveInitializePosition,
                         .positionType = target->Data().types.damageTargetPositionType,
                         .size = target->CharacterSize(),
                         .effectScale = target->EffectScale()});
  }
  return described;
}

}  // namespace

std::shared_ptr<SkillTarget> SkillTarget::Create(std::string stateName,
                                                 std::vector<realtime::messages::SkillUnit> skillUnits,
                                                 int16_t characterId, const CharacterSupplier& supplier) {
  auto made = std::make_shared<SkillTarget>(std::move(stateName), std::move(skillUnits), characterId);
  // A character hit by several units or several times is added once. A hit on a character that the
  // supplier doesn't find is logged and skipped, so the rest of the skill still plays.
  for (const auto& unit : made->skillUnits) {
    for (const auto& hit : unit.hitEffects) {
      if (const ControllerPtr target = supplier.GetCharacterController(hit.targetId))
        made->AddTarget(target);
      else
        engine::LogWarning("A skill hits a character that is not on the field: " + supplier.GetLog(hit.targetId));
    }
  }
  // Has to follow the loop, as the flag is computed from the complete list.
  made->UpdateTarget();
  return made;
}

void SkillTarget::AddTarget(const ControllerPtr& target) { AddOnce(targets, target); }

// Call this again after `AddTarget`, which doesn't refresh the flag. A target without a camera
// setting counts as allowing the cut-in, and so does an empty list, since `all_of` is true for it.
void SkillTarget::UpdateTarget() {
  isSkillCutinTarget = std::ranges::all_of(targets, [](const ControllerPtr& target) {
    const auto* const setting = target->GetCameraSetting();
    return !setting || setting->isSkillCameraTarget.Get();
  });
}

std::vector<ControllerPtr> SkillTarget::GetUniqueEnemyTargets() const {
  std::vector<ControllerPtr> enemies = targets;
  // Without a caster there is no team to compare with, so an id of 0 leaves all targets in the
  // result.
  if (characterId != 0)
    std::erase_if(enemies,
                  [this](const ControllerPtr& one) { return TeamData::IsSameTeam(characterId, one->GetId()); });
  return enemies;
}

// Suppose unit 0 hits A and B, and unit 1 hits B and C. Then unit 1 gives B, C, while -1 with a
// type that all these hits share gives A, B, C.
std::vector<ControllerPtr> SkillTarget::GetExtractTargets(int unit, OperationType type,
                                                          std::span<const OperationType> ignored) const {
  // With no filter at all, the full list is returned directly. It can also contain characters from
  // `AddTarget` that no hit names, which the loop below would not find.
  if (unit == -1 && type == OperationType::None && ignored.empty()) return targets;

  std::vector<ControllerPtr> found;
  for (int i = 0; i < std::ssize(skillUnits); ++i) {
    if (unit >= 0 && i != unit) continue;
    for (const auto& hit : skillUnits[i].hitEffects) {
      if (type != OperationType::None && type != hit.type) continue;
      if (std::ranges::find(ignored, hit.type) != ignored.end()) continue;
      // Hits whose character was not found in `Create` have no entry in `targets` and are passed
      // over.
      const auto target = std::ranges::find(targets, hit.targetId, &BattleCharacterController::GetId);
      if (target != targets.end()) AddOnce(found, *target);
    }
  }
  // Falling back to all targets gives the caller somebody to act on even if the unit index is out
  // of range or the filters exclude every hit.
  if (!found.empty()) return found;
  engine::LogWarning(engine::Format("SkillTarget GetTargets Nothing target Count {0} / {1} /{2}", unit,
                                    skillUnits.size(), engine::EnumName(type)));
  return targets;
}

std::vector<TargetCharacter> SkillTarget::UniqueTargets() const { return DescribeTargets(targets); }

std::vector<TargetCharacter> SkillTarget::UniqueEnemyTargets() const {
  return DescribeTargets(GetUniqueEnemyTargets());
}

std::vector<TargetCharacter> SkillTarget::ExtractTargets(int unit, OperationType type,
                                                         std::span<const OperationType> ignored) const {
  return DescribeTargets(GetExtractTargets(unit, type, ignored));
}

}  // namespace battle
