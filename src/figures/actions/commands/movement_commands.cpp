// Commands that move and rotate the character.

#include <glm/gtc/quaternion.hpp>

#include "engine/log.h"
#include "engine/text/format.h"
#include "figures/actions/commands/command.h"
#include "figures/actions/commands/move_target_type.h"
#include "figures/data/preset.h"
#include "figures/presets/move_target_presets.h"

namespace figures {
namespace {

glm::vec3 Horizontal(const glm::vec3& vector) { return {vector.x, 0, vector.z}; }
// Normalizing a vector of length 0 would divide by zero and spread NaN into positions. Callers
// therefore get a zero vector, which simply adds nothing, for instance for a target straight above
// the start.
glm::vec3 UnitOrZero(const glm::vec3& vector) {
  return glm::length(vector) > 1e-5f ? glm::normalize(vector) : glm::vec3(0);
}

// The progress of a movement along each axis over the clip.
struct MoveCharacterData {
  std::string name;
  // With the default curves the character moves evenly forward and up, and not sideways.
  engine::Curve forwardCurve = engine::Curve::Linear(), sideCurve = engine::Curve::Constant(0),
                upCurve = engine::Curve::Linear();
  glm::vec3 offsetPosition{0};  // x: sideways range; y and z: added to the target's height and stop distance
  MoveTargetType moveTargetType = MoveTargetType::Target;

  DATA_FIELDS(name, forwardCurve, sideCurve, upCurve, offsetPosition, moveTargetType)
};

// The list is loaded at the first call and kept until the program ends, so a command may hold the
// returned pointer. An unknown name gives null, which Begin() reports.
const MoveCharacterData* FindMovePreset(const std::string& name) {
  static const auto presets = LoadPreset<std::vector<MoveCharacterData>>("StateMachine/MoveCharacterPresets");
  return FindEntry(presets, &MoveCharacterData::name, name);
}

// Begin() fixes the start and the full displacement, Tick() scales the displacement by the curves,
// and End() resets the position. If Begin() gives up, the ranges stay empty and Tick() leaves the
// character alone.
class MoveCharacterBehaviour : public Command {
 public:
  DATA_FIELDS(isCustom, prisetName, data, targetOperationType)

 private:
  // The displacements reached where the matching curve has the value 1.
  struct Ranges {
    glm::vec3 forward, side;
    float up;
  };

  void Begin(Provider& character) override {
    // Comes before the early returns, so that a run that fails can't move the character by the
    // ranges of an earlier one.
    ranges.reset();
    if (!character.GetSharedParameters()) return;
    move = isCustom ? &data : FindMovePreset(prisetName);
    if (!move) return engine::LogError("MoveCharactertData Nothing MoveCharacter " + prisetName);
    // Must be set before AimAtTargets(), because WayTo() measures from it.
    start = character.GetPosition();
    if (move->moveTargetType == MoveTargetType::Target) return AimAtTargets(character);
    // From (3, 0, 4) to a wave position of (0, 0, 0) the way is (-3, 0, -4), so a forward value of
    // 0.5 puts the character at (1.5, 0, 2). No stop distance applies here, and the z of
    // offsetPosition is unused.
    const glm::vec3 back = character.GetWaveInitailzePosition() - start;
    SetRanges(back, back, 0);
  }

  void AimAtTargets(Provider& character) {
    const ISkillTargets* const skill = character.GetSkillTargets();
    const int id = character.GetCharacterId();
    if (!skill) return engine::LogError(engine::Format("MoveCharacter SkillTarget Is Nothing {0}", id));
    const auto targets = targetOperationType == OperationType::None
                             ? skill->UniqueEnemyTargets()
                             : skill->ExtractTargets(-1, targetOperationType, {});
    if (targets.empty())
      return engine::LogError(
          engine::Format("MoveCharacter SkillTarget Is 0 {0}/{1}", id, engine::EnumName(targetOperationType)));
    // A single target is approached directly. The forward part is horizontal, because the height
    // has its own range and curve.
    if (targets.size() == 1) {
      const TargetCharacter& target = targets.front();
      return SetRanges(Horizontal(WayTo(target)), target.basePosition - start, BodyOf(target).height);
    }
    // Moves straight ahead, by the root mean square of the distances to the targets.
    float squares = 0, height = 0;
    // Distances of 6 and 8 give sqrt((36 + 64) / 2), about 7.07. The height is that of the tallest
    // body, not a mean.
    for (const TargetCharacter& target : targets) {
      squares += glm::dot(WayTo(target), WayTo(target));
      height = std::max(height, BodyOf(target).height);
    }
    const glm::vec3 ahead = Horizontal(character.GetBaseForward()) * std::sqrt(squares / float(targets.size()));
    SetRanges(ahead, ahead, height);
  }

  // A position type without a preset gets the default values, so callers needn't handle a missing
  // entry.
  static CharacterTypeMoveTarget BodyOf(const TargetCharacter& target) {
    const auto* const body = CharacterTypeMoveTargetPresets::GetData(target.positionType);
    return body ? *body : CharacterTypeMoveTarget();
  }

  // Returns the vector from the start to where the character stops at a target.
  glm::vec3 WayTo(const TargetCharacter& target) const {
    // The stop distance is added along the horizontal direction only and leaves the vertical part
    // as it is. A negative sum stops short of the target and a positive one goes past it: a
    // horizontal way of 10 with a sum of -2 becomes 8.
    const glm::vec3 way = target.basePosition - start;
    return way + UnitOrZero(Horizontal(way)) * (BodyOf(target).distance + move->offsetPosition.z);
  }

  // The sideways vector is the heading with x and z swapped, for which the presets were authored.
  void SetRanges(const glm::vec3& forward, const glm::vec3& heading, float height) {
    // A heading of (0, 0, 5) with an x offset of 2 gives a sideways range of (2, 0, 0). A heading
    // without a horizontal part gives none.
    ranges = {forward, UnitOrZero({heading.z, 0, heading.x}) * move->offsetPosition.x, height + move->offsetPosition.y};
  }

  // Computes the position from the fixed start rather than from the current position, so the path
  // doesn't depend on the frame rate and no errors add up. Curve values aren't clamped: one above
  // 1 goes beyond the range.
  void Tick(Provider& character, float progress) override {
    if (!ranges) return;
    character.SetPosition(start + ranges->forward * move->forwardCurve.Evaluate(progress) +
                          ranges->side * move->sideCurve.Evaluate(progress) +
                          glm::vec3(0, ranges->up * move->upCurve.Evaluate(progress), 0));
  }

  // Also resets the position if Begin() found no target or preset, as it doesn't look at the
  // ranges.
  void End(Provider& character) override {
    if (character.GetSharedParameters()) character.ResetPosition();
  }

  bool isCustom = false;  // uses `data` instead of the preset `prisetName`
  std::string prisetName;
  MoveCharacterData data;
  OperationType targetOperationType = OperationType::None;

  // Points to `data` or to an entry of the static preset list. It is set whenever the ranges are.
  const MoveCharacterData* move = nullptr;
  glm::vec3 start{0};
  std::optional<Ranges> ranges;
};

// Turns to the centre of the enemy targets' positions at the start of the wave.
class TurnTargetBehaviour : public Command {
 public:
  DATA_FIELDS(rotationCurve)

 private:
  void Begin(Provider& character) override {
    // Cleared first, so that an early return leaves the command idle instead of turning by the
    // rotations of an earlier run.
    isTurning = false;
    const ICharacterDirection* const facing = character.GetCharacterDirection();
    const ISkillTargets* const skill = character.GetSkillTargets();
    if (!facing || !skill) return;
    const std::vector<TargetCharacter> targets = skill->UniqueEnemyTargets();
    if (targets.empty()) return;
    glm::vec3 middle(0);
    // Each position is divided before it is added, which gives the mean: z values of 2 and 6 add 1
    // and 3, making 4. The list can't be empty here.
    for (const TargetCharacter& target : targets) middle += target.waveInitialPosition / float(targets.size());
    const glm::vec3 aim = facing->GetDirectionToPosition(middle);
    // A zero vector has no direction from which a rotation could be made.
    if (aim == glm::vec3(0)) return;
    // Both rotations are fixed here, so Blend() always interpolates between the same two and not
    // from the direction already reached.
    from = engine::LookRotation(facing->GetDirection());
    to = engine::LookRotation(aim);
    isTurning = true;
  }

  void Blend(Provider& character, float progress) override {
    ICharacterDirection* const facing = character.GetCharacterDirection();
    if (!isTurning || !facing) return;
    // A curve may overshoot; 1.2 becomes 1, so the character doesn't turn past its aim.
    const float ratio = std::clamp(rotationCurve.Evaluate(progress), 0.f, 1.f);
    // Turns the forward axis by the blended rotation and flattens the result, so that the
    // character never tilts.
    facing->TurnTo(UnitOrZero(Horizontal(glm::slerp(from, to, ratio) * glm::vec3(0, 0, 1))), 1);
  }

  engine::Curve rotationCurve = engine::Curve::EaseInOut();

  glm::quat from{1, 0, 0, 0}, to{1, 0, 0, 0};
  bool isTurning = false;
};

}  // namespace

std::vector<CommandFamily> MovementCommands() {
  return {Family<MoveCharacterBehaviour>("MoveCharacter"), Family<TurnTargetBehaviour>("TurnTarget")};
}

}  // namespace figures
