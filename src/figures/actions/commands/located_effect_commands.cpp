// Commands that play an effect at one position: on the character, on the stage, on each target or under its feet.

#include "engine/camera/camera.h"
#include "engine/geometry/collider.h"
#include "engine/loop/frame_loop.h"
#include "figures/actions/commands/effect_command.h"
#include "figures/effects/effect.h"
#include "figures/effects/effect_placement.h"
#include "figures/models/character_effect_location.h"
#include "figures/models/character_resident_effect_view.h"
#include "figures/presets/foot_effect_presets.h"

namespace figures {
namespace {

// Holds the authored settings of PlayEffect and PlayCastEffect. The commands copy it for each run
// and change only the copy.
struct PlayEffectData : LocatedEffectSettings {
  // Set in a constructor because isLocal is inherited, and a derived struct can't give an
  // inherited field a new default initializer.
  PlayEffectData() { isLocal = true; }

  // With Follow, uses the rotation of another location.
  bool isUseFollowOffsetAngleLocation = false;
  // The angles of this location are added to the authored ones rather than replacing them, and
  // only if followType is Follow.
  LocationType offsetAngleLocation = LocationType::EffectRoot;
  // Selects another ending if the skill has succeeded.
  OptionTrigger stopOption = OptionTrigger::None;
  // -1 means that there is no other ending. Play() subscribes to the skill's success only if both
  // this and stopOption are set.
  int stopTriggerOption = -1;

  DATA_FIELDS_AFTER(LocatedEffectSettings, isUseFollowOffsetAngleLocation, offsetAngleLocation, stopOption,
                    stopTriggerOption)
};

class PlayEffectBehaviour : public EffectCommand {
 public:
  void ReadFields(FieldReader& reader) { data.ReadFields(reader); }

 protected:
  void Begin(Provider& character) override { Play(character, data); }

  // Takes the settings by value because a run may change them. With authored angles of 10 degrees
  // and a location turned by 90, this run uses 100; adding to the member instead would make the
  // next run begin at 100.
  void Play(Provider& character, PlayEffectData settings) {
    // Has to come first: the effect locations below are dereferenced without another check.
    if (!BeginOwnRun(character, settings)) return;
    CharacterEffectLocation& locations = *character.GetCharacterEffectLocation();
    engine::SceneObject& location = locations.GetLocation(settings.locationType);
    // The angles must be final before the launch and the placement, since both receive these
    // settings.
    if (settings.followType == FollowType::Follow && settings.isUseFollowOffsetAngleLocation)
      settings.eulerAngles += locations.GetLocation(settings.offsetAngleLocation).Transform().Angles();

    const PlayingEffectPtr effect = launcher.Play(settings);
    if (!effect) return;
    PlaceAtLocation(*effect, settings, location, character.GetGroundHeight());
    // Without a main camera this step is skipped, and the placement from the call above stands.
    if (settings.followType == FollowType::FollowCamera && engine::Camera::Main())
      effect->SetFollowTSR(engine::Camera::Main()->Object(),
                           {settings.offset, settings.eulerAngles, settings.scaleFactor});
    // The lambda holds a plain reference to the controller, so the subscription is stored in that
    // controller's own disposer. If stopTrigger is 1 and stopTriggerOption is 2, a success while
    // the effect is subscribed changes the ending from 1 to 2.
    if (settings.stopOption == OptionTrigger::ParentSkillSuccess && settings.stopTriggerOption != -1)
      effect->GetDisposer() << character.ObserveSkillSuccess().Subscribe(
          [&controller = *effect, trigger = settings.stopTriggerOption](int) { controller.stopTrigger = trigger; });
  }

  PlayEffectData data;
};

// The kind of cast selects the triggers.
class PlayCastEffectBehaviour : public PlayEffectBehaviour {
  // Replaces the triggers in a copy and leaves the rest to Play(). A cast type without a preset
  // keeps the authored triggers. stopOption isn't replaced, so the preset's stopTriggerOption
  // matters only if the authored stopOption is ParentSkillSuccess.
  void Begin(Provider& character) override {
    PlayEffectData settings = data;
    if (const auto* const cast = CastEffectPresets::GetTriggerData(character.GetCastingSkillCastEffectType())) {
      settings.trigger = cast->trigger;
      settings.stopTrigger = cast->stopTrigger;
      settings.stopTriggerOption = cast->stopTriggerOption;
    }
    Play(character, settings);
  }
};

struct PlayEffectStageBehaviour : EffectCommand {
  PlayEffectStageData data;
  void ReadFields(FieldReader& reader) { data.ReadFields(reader); }

  void Begin(Provider& character) override {
    // BeginRun() judges only the settings, so whether this character's effects are shown is asked
    // separately.
    if (!BeginRun(character, data) || !character.ShouldPlayEffect()) return;
    const PlayingEffectPtr effect = launcher.Play(data);
    if (!effect) return;
    engine::Transform& place = effect->Instance()->Object().Transform();
    // The offset is added along the axes of the stage, not turned by eulerAngles or by the
    // character: (0, 0, 2) shifts the effect by 2 along z whichever way the character faces.
    place.SetPosition(StagePoint(character, data.stageEffectLocation, data.isGround) + data.offset);
    place.SetAngles(data.eulerAngles);
  }
};

class PlayEffectTargetBehaviour : public EffectCommand {
 public:
  void ReadFields(FieldReader& reader) { data.ReadFields(reader); }

 private:
  void Begin(Provider& character) override {
    // Checks only the general display setting. Whether the effect is shown for a certain target
    // depends on whether that target is the player, so PlayOn() decides it.
    if (!BeginRun(character, data) || !Effect::Instance().IsEnableAndDisplay()) return;
    std::vector<TargetCharacter> targets = FilterTargets(character, data);
    // A negative delay counts as 0, and delayTime is ignored if the mode is None. With a step of 0
    // all targets get their effect at once, so their order doesn't matter and sorting is skipped.
    const float step = data.delayMode == EffectDelayMode::None ? 0 : std::max(data.delayTime, 0.f);
    if (step > 0)
      SortByDelayMode(targets, data.delayMode,
                      StagePoint(character, DelayOrigin(data.delayMode, character.IsAllyMember()), data.isGround));

    // With a step of 0.2 and three targets the delays are 0, 0.2 and 0.4 seconds: the first effect
    // plays within this call, the others through timers.
    float delay = 0;
    for (const TargetCharacter& target : targets) {
      // The exact comparison works because delay starts at 0 and grows only by a step that is
      // never negative.
      if (delay == 0) {
        PlayOn(launcher, data, target);
      } else {
        // Captures copies, because the timer may fire after this command has ended or begun
        // another run. The subscription is kept by the target's model, not by the clip.
        target.modelLocator->Subscriptions() << engine::FrameLoop::Current().AfterSeconds(
            delay, [run = launcher, settings = data, target] { PlayOn(run, settings, target); });
      }
      delay += step;
    }
  }

  // Static, so that a delayed call can't read the command's current members and uses only what was
  // captured for its run.
  static void PlayOn(const Launcher& run, const PlayEffectTargetData& settings, const TargetCharacter& target) {
    // Repeats the checks of Begin() for delayed calls: the model may be released or the display
    // setting changed while the timer runs.
    if (!target.modelLocator || !Effect::Instance().ShouldPlay(target.isPlayer, false)) return;
    if (const PlayingEffectPtr effect = run.Play(settings, &target))
      PlaceOnTarget(*effect, settings, target, run.Character()->GetGroundHeight());
  }

  PlayEffectTargetData data;
};

// Plays dust or splashes that fit the ground.
struct FootEffectBehaviour : EffectCommand {
  glm::vec3 offset{0}, scaleFactor{1};
  bool isContinueStateChange = false;
  DATA_FIELDS(offset, scaleFactor, isContinueStateChange)

  void Begin(Provider& character) override {
    const engine::MeshCollider* const ground = character.GetFootMeshCollider();
    // With no ground under the foot, or a material that has no preset, the step is silently left
    // without an effect.
    const FootEffectData* const step = ground ? FootEffectPresets::FindByGround(ground->material.Get()) : nullptr;
    if (!step) return;
    // The effect and its trigger come from the ground's preset; only the offset, the scale and
    // isContinueStateChange are authored. Fields not named here keep their defaults.
    const EffectSettings settings{.effectId = step->effectId,
                                  .trigger = step->trigger,
                                  .isContinueStateChange = isContinueStateChange,
                                  .isTimeScale = false,
                                  .scaleFactor = scaleFactor};
    if (!BeginOwnRun(character, settings)) return;
    const PlayingEffectPtr effect = launcher.Play(settings);
    if (!effect) return;
    const auto& root = character.GetCharacterEffectLocation()->GetLocation(LocationType::EffectRoot);
    // The position is taken once, so this command doesn't move the effect along with the character
    // afterwards.
    effect->Instance()->Object().Transform().SetPosition(root.Transform().Position() + offset);
    effect->SetCustomPrefabParameter(step->color);
  }
};

// Looks up the view again in End() instead of keeping a pointer from Begin(), since it can be null
// at either time.
struct HideResidentEffectBehaviour : Command {
  void Begin(Provider& character) override {
    if (auto* const effects = character.GetCharacterResidentEffect()) effects->SetHideEffect(true);
  }
  void End(Provider& character) override {
    if (auto* const effects = character.GetCharacterResidentEffect()) effects->SetHideEffect(false);
  }
};

// Has no counterpart in End(): unlike hiding, the end of the clip doesn't undo it.
struct KillResidentEffectBehaviour : Command {
  void Begin(Provider& character) override {
    if (auto* const effects = character.GetCharacterResidentEffect()) effects->KickKillTrigger();
  }
};

}  // namespace

// The command classes are local to this file, so a new one can be used elsewhere only after it is
// added here.
std::vector<CommandFamily> EffectCommands() {
  return {
      Family<FootEffectBehaviour>("FootEffect"),
      Family<HideResidentEffectBehaviour>("HideResidentEffect"),
      Family<KillResidentEffectBehaviour>("KillResidentEffect"),
      Family<PlayCastEffectBehaviour>("PlayCastEffect"),
      Family<PlayEffectBehaviour>("PlayEffect"),
      Family<PlayEffectStageBehaviour>("PlayEffectStage"),
      Family<PlayEffectTargetBehaviour>("PlayEffectTarget"),
  };
}

}  // namespace figures
