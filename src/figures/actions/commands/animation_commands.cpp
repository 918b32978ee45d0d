// Tracks that affect the object they are bound to, or the timeline itself. They need no provider.

#include "engine/timeline/standard_tracks.h"
#include "figures/actions/commands/command.h"
#include "figures/actions/track_names.h"
#include "figures/data/motion.h"
#include "figures/models/cutscene_camera_animator.h"

namespace figures {
namespace {

// Keeps just the `make` function of the built clip, since a family supplies behaviour and not a
// place on the timeline.
CommandFamily::MakeBehaviour ReadAnimationClip(FieldReader& reader) {
  Motion clip;
  double speed = 1;
  reader.Read("clip, speed", clip, speed);
  return engine::MakeAnimationClip(0, 0, clip.clip, speed).make;
}

// Reads no fields, because each shot uses the camera bound to the one cut-scene key.
CommandFamily::MakeBehaviour ReadCameraShot(FieldReader&) {
  return engine::MakeCameraShot(0, 0, kCutsceneCameraKey).make;
}

// Animates the cut-scene camera. The clips store its field of view as the z of the object's scale.
class SkillCameraAnimationMixer : public engine::TrackMixer {
  void Started(engine::TimelinePlayer& player, engine::Entity* target) override {
    cutscene = engine::FindIn<CutsceneCameraAnimator>(target);
    movement->Started(player, target);
  }
  void Frame(const std::vector<engine::MixerInput>& inputs) override {
    // Between clips the camera keeps its last field of view. The null test covers a target without
    // an animator and one destroyed during playback.
    if (!cutscene || std::ranges::none_of(inputs, &engine::MixerInput::playing)) return;
    // This must run first: it writes the scale from which the field of view is read below. In the
    // other order the lens would lag a frame behind the movement.
    movement->Frame(inputs);
    cutscene->virtualCamera->fieldOfView = cutscene->Object().Transform().LocalScale().z;
  }

  // The ordinary animation mixer does the posing, and this class adds the field of view on top.
  std::unique_ptr<engine::TrackMixer> movement = engine::MakeAnimationTrack("", {}).makeMixer();
  engine::Weak<CutsceneCameraAnimator> cutscene;
};

// Marks a time or jumps to a marked one in every frame of the clip. Jumping back repeats the part until the state
// changes.
struct TimeMachineBehaviour : engine::ClipBehaviour {
  enum class Action { Marker, JumpToTime, JumpToMarker };
  enum class Condition { Always, Never };

  Action action = Action::Marker;
  Condition condition = Condition::Always;
  std::string markerLabel, markerToJumpTo;
  double timeToJumpTo = 0;

  DATA_FIELDS(action, condition, markerLabel, markerToJumpTo, timeToJumpTo)
};

class TimeMachineMixer : public engine::TrackMixer {
  using Action = TimeMachineBehaviour::Action;

  // The cast is unchecked. It holds because the table below pairs this mixer with
  // TimeMachineBehaviour clips.
  static const TimeMachineBehaviour& ClipOf(const engine::MixerInput& input) {
    return static_cast<const TimeMachineBehaviour&>(*input.behaviour);
  }

  void Started(engine::TimelinePlayer& player, engine::Entity*) override { director = player; }

  void Frame(const std::vector<engine::MixerInput>& inputs) override {
    // Read once before the loop, so that a JumpToTime clip handled earlier in the same frame
    // doesn't shift the marker calculation.
    const double now = director->Time();
    for (const engine::MixerInput& input : inputs) {
      const TimeMachineBehaviour& jump = ClipOf(input);
      // Clips without weight don't act, so a jump happens only while its own clip is active.
      if (input.weight <= 0 || jump.condition == TimeMachineBehaviour::Condition::Never) continue;
      if (jump.action == Action::JumpToTime) director->SetTime(jump.timeToJumpTo);
      if (jump.action != Action::JumpToMarker) continue;
      // The search covers the track's inputs regardless of weight, so a marker can be found after
      // its clip has ended. The first match wins, and an unknown label leaves the time alone.
      const auto marker = std::ranges::find_if(inputs, [&](const engine::MixerInput& other) {
        return ClipOf(other).action == Action::Marker && ClipOf(other).markerLabel == jump.markerToJumpTo;
      });
      // The difference is the start of the marker's clip: at time 5, with the marker's own time at
      // 3, playback returns to 2.
      if (marker != inputs.end()) director->SetTime(now - marker->time);
    }
  }

  engine::Weak<engine::TimelinePlayer> director;
};

}  // namespace

std::vector<CommandFamily> AnimationCommands() {
  using engine::TrackTarget;
  // Both plain animation families share this factory and differ only in the target that they bind
  // to.
  const auto animationMixer = engine::MakeAnimationTrack("", {}).makeMixer;
  return {
      {"Animation", ReadAnimationClip, TrackTarget::Animator, animationMixer},
      {"PlayAnimator", ReadAnimationClip, TrackTarget::None, animationMixer},
      {"SkillCameraAnimation", ReadAnimationClip, TrackTarget::None,
       [] { return std::make_unique<SkillCameraAnimationMixer>(); }},
      {"VirtualCamera", ReadCameraShot, TrackTarget::Camera, engine::MakeCameraTrack("", {}).makeMixer},
      FamilyWithMixer<TimeMachineBehaviour, TimeMachineMixer>("TimeMachine"),
  };
}

}  // namespace figures
