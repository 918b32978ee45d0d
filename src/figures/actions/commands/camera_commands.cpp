// Commands that move, shake and configure cameras.

#include "engine/log.h"
#include "figures/actions/commands/command.h"
#include "figures/actions/commands/move_target_type.h"
#include "figures/data/preset.h"
#include "figures/effects/camera_shake.h"
#include "figures/models/cutscene_camera_animator.h"
#include "figures/presets/move_target_presets.h"

namespace figures {
namespace {

// A camera movement for a cut-in. Each value starts at its offset and changes by its move along its curve.
struct FixedSkillCameraData {
  std::string name;
  glm::vec3 offsetPosition{0}, movePosition{0};  // relative to the character's position at the start of the wave
  glm::vec3 offsetAngle{0}, moveAngle{0};
  float fov = 0, moveFov = 0;
  engine::Curve curvePosition = engine::Curve::Linear(), curveAngle = engine::Curve::Linear(),
                curveFov = engine::Curve::Linear();
  // With Target, the camera also rises and tilts by these amounts, multiplied by the target's height relative to the
  // base body.
  MoveTargetType moveTargetType = MoveTargetType::Target;
  DamageTargetPositionType baseCharacterType = DamageTargetPositionType::Midium;
  float characterHeight = 0, characterHeightAngle = 0;

  DATA_FIELDS(name, offsetPosition, movePosition, offsetAngle, moveAngle, fov, moveFov, curvePosition, curveAngle,
              curveFov, moveTargetType, baseCharacterType, characterHeight, characterHeightAngle)
};

const FixedSkillCameraData* FindSkillCameraPreset(const std::string& name) {
  // Loaded on first use and kept for the rest of the program, so a command may hold a pointer to
  // an entry across frames.
  static const auto presets = LoadPreset<std::vector<FixedSkillCameraData>>("StateMachine/FixedSkillCameraPresets");
  return FindEntry(presets, &FixedSkillCameraData::name, name);
}

// Returns the first target's height divided by the base body's. With heights 3 and 2 the rate is
// 1.5, so a characterHeight of 0.4 raises the camera by 0.6. A result of 0 means no adjustment,
// while a target as tall as the base gives 1.
float TargetHeightRate(Provider& character, const FixedSkillCameraData& shot) {
  const ISkillTargets* const skill = character.GetSkillTargets();
  if (shot.moveTargetType != MoveTargetType::Target || !skill) return 0;
  const std::vector<TargetCharacter> targets = skill->UniqueTargets();
  if (targets.empty()) return 0;
  const auto* const target = CharacterTypeMoveTargetPresets::GetData(targets.front().positionType);
  const auto* const base = CharacterTypeMoveTargetPresets::GetData(shot.baseCharacterType);
  // A missing preset or a base height of 0 also means no adjustment, which avoids dividing by
  // zero.
  return target && base && base->height != 0 ? target->height / base->height : 0;
}

class FixedSkillCameraBehaviour : public Command {
 public:
  DATA_FIELDS(isCustum, dataName, cameraData)

 private:
  void Begin(Provider& character) override {
    // Cleared first, so that a Begin that gives up leaves Tick nothing to play, even if an earlier
    // run had found a shot.
    shot = nullptr;
    if (!character.GetCutsceneCameraAnimator()) return;
    // Points either into this behaviour or into the static presets, so it needs no ownership.
    shot = isCustum ? &cameraData : FindSkillCameraPreset(dataName);
    if (!shot) return engine::LogError("FixedSkillCamera Nothing CameraData " + dataName);
    // Presets are relative to the stage's axes. The facing vector is used as angles of at most a degree, not as a
    // direction.
    const ICharacterDirection* const facing = character.GetCharacterDirection();
    rotation = engine::RotationFromAngles(facing ? facing->GetDirection() : glm::vec3(0));
    // Rotation and height rate are taken once at the start. A character that turns or a target
    // that changes during the shot doesn't disturb the framing.
    heightRate = TargetHeightRate(character, *shot);
  }

  void Tick(Provider& character, float progress) override {
    CutsceneCameraAnimator* const camera = character.GetCutsceneCameraAnimator();
    if (!camera || !shot) return;
    // Each part is offset plus height share plus move times curve. For y with offset 1, height
    // share 0.6, move 2 and curve value 0.5, the result is 2.6.
    const glm::vec3 position = shot->offsetPosition + glm::vec3(0, shot->characterHeight * heightRate, 0) +
                               shot->movePosition * shot->curvePosition.Evaluate(progress);
    const glm::vec3 angles = shot->offsetAngle + glm::vec3(shot->characterHeightAngle * heightRate, 0, 0) +
                             shot->moveAngle * shot->curveAngle.Evaluate(progress);
    engine::Transform& place = camera->Object().Transform();
    // Resets the rotation each frame before the angles are added below. Without this the angles
    // would pile up from frame to frame.
    place.SetRotation(rotation);
    // Anchored to the wave's starting position, so the camera doesn't follow a character that
    // moves during the skill.
    place.SetPosition(character.GetWaveInitailzePosition() + rotation * position);
    place.SetLocalAngles(place.LocalAngles() + angles);
    // Height has no influence here: fov 40 with moveFov -10 gives 35 when the curve is at 0.5.
    camera->virtualCamera->fieldOfView = shot->fov + shot->moveFov * shot->curveFov.Evaluate(progress);
  }

  bool isCustum = false;  // uses `cameraData` instead of the preset `dataName`
  std::string dataName;
  FixedSkillCameraData cameraData;

  // State of the current run, set by Begin and therefore absent from DATA_FIELDS.
  const FixedSkillCameraData* shot = nullptr;
  glm::quat rotation{1, 0, 0, 0};
  float heightRate = 0;
};

// Stops the shake even if the character is destroyed meanwhile.
struct ShakeCameraBehaviour : engine::ClipBehaviour {
  float strength = 3;
  DATA_FIELDS(strength)

  void Created(engine::TimelinePlayer& player) override { provider = ProviderHandle(player); }
  void Started(const engine::ClipMoment&) override {
    Provider* const character = provider.Get();
    // Outside a cut-in the shake starts whenever there is a character. During one it also needs
    // the character's consent to the cut-in's direction.
    if (!character || (character->IsPlayingSkillCutIn() && !character->ShouldPlaySkillCutinDirection())) return;
    CameraShake::StartShake(strength);
  }
  // Needs no provider, which is why this type doesn't derive from Command: that would skip its End
  // once the character is gone. It also runs if Started decided against a shake.
  void Stopped() override { CameraShake::StopShake(); }

  ProviderHandle provider;
};

struct BatteCameraComesOutBehaviour : Command {
  enum class ComesOutMode { Default, Ignore, Stop };
  ComesOutMode mode = ComesOutMode::Default;
  DATA_FIELDS(mode)

  void Begin(Provider& character) override {
    CameraTargetFlags* const flags = character.GetCharacterCameraTarget();
    if (!flags) return;
    // Default clears both flags, while the other modes set one and leave the other as it was.
    // Ignore after an earlier Stop therefore leaves both set.
    if (mode == ComesOutMode::Default) *flags = {};
    if (mode == ComesOutMode::Ignore) flags->isIgnore = true;
    if (mode == ComesOutMode::Stop) flags->isStop = true;
  }
  void End(Provider& character) override {
    // Clears both flags in each mode and doesn't restore what was set before the clip.
    if (CameraTargetFlags* const flags = character.GetCharacterCameraTarget()) *flags = {};
  }
};

// Switches the zoom on and has no End, so the zoom outlasts the clip.
struct PlayWinnerZoomBehaviour : Command {
  void Begin(Provider& character) override { character.SetWinnerCameraZoom(true); }
};

}  // namespace

std::vector<CommandFamily> CameraCommands() {
  return {
      Family<BatteCameraComesOutBehaviour>("BatteCameraComesOut"),
      Family<FixedSkillCameraBehaviour>("FixedSkillCamera"),
      Family<PlayWinnerZoomBehaviour>("PlayWinnerZoom"),
      Family<ShakeCameraBehaviour>("ShakeCamera"),
  };
}

}  // namespace figures
