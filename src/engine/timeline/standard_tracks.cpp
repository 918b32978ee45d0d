#include "engine/timeline/standard_tracks.h"

#include "engine/camera/virtual_camera.h"
#include "engine/timeline/timeline_player.h"

namespace engine {
namespace {

struct Movement : ClipBehaviour {
  explicit Movement(AnimationClipPtr clip, double speed) : playback(std::move(clip)), speed(speed) {}
  void Started(const ClipMoment&) override { playback.SetTime(0); }

  ClipPlayback playback;
  double speed;
};

struct MovementMixer : TrackMixer {
  void Started(TimelinePlayer&, Entity* target) override {
    const auto* component = dynamic_cast<Component*>(target);
    model = component ? &component->Object() : dynamic_cast<SceneObject*>(target);
  }
  void Frame(const std::vector<MixerInput>& inputs) override {
    for (const auto& input : inputs) {
      if (!input.playing || !model) continue;
      auto& movement = dynamic_cast<Movement&>(*input.behaviour);
      const double passed = input.time * movement.speed - movement.playback.Time();
      movement.playback.Advance(*model, passed, 1, input.weight);
    }
  }

  Weak<SceneObject> model;
};

struct Shot : ClipBehaviour {
  explicit Shot(std::string key) : key(std::move(key)) {}
  void Created(TimelinePlayer& player) override { camera = player.Reference<VirtualCamera>(key); }

  std::string key;
  Weak<VirtualCamera> camera;
};

// If two timelines control the camera, the first one keeps it until its shot ends.
struct ShotMixer : TrackMixer {
  void Started(TimelinePlayer&, Entity* target) override { brain = FindIn<CameraBrain>(target); }
  void Frame(const std::vector<MixerInput>& inputs) override {
    VirtualCamera* shot = nullptr;
    for (const auto& input : inputs) {
      if (input.playing) shot = dynamic_cast<Shot&>(*input.behaviour).camera.Get();
    }
    Take(shot);
  }
  void Stopped() override { Take(nullptr); }

  void Take(VirtualCamera* shot) {
    if (!brain) return;
    if (VirtualCamera* const running = brain->Shot(); running && running != taken.Get()) return;
    brain->SetShot(shot);
    taken = shot;
  }

  Weak<CameraBrain> brain;
  Weak<VirtualCamera> taken;
};

}  // namespace

TimelineClip MakeAnimationClip(double start, double duration, AnimationClipPtr animation, double speed) {
  return MakeClip(start, duration, Movement(std::move(animation), speed));
}

TimelineTrack MakeAnimationTrack(std::string name, std::vector<TimelineClip> clips) {
  return {.name = std::move(name), .target = TrackTarget::Animator, .clips = std::move(clips), .makeMixer = [] {
            return std::make_unique<MovementMixer>();
          }};
}

TimelineClip MakeCameraShot(double start, double duration, std::string cameraKey) {
  TimelineClip clip = MakeClip(start, duration, Shot(cameraKey));
  clip.reference = std::move(cameraKey);
  return clip;
}

TimelineTrack MakeCameraTrack(std::string name, std::vector<TimelineClip> shots) {
  return {.name = std::move(name), .target = TrackTarget::Camera, .clips = std::move(shots), .makeMixer = [] {
            return std::make_unique<ShotMixer>();
          }};
}

}  // namespace engine
