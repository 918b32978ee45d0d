// Plays an object's recorded clips by name, and blends others onto them.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"

namespace engine {

// The playback of one clip.
class AnimationState : public ClipPlayback {
 public:
  AnimationState(std::string name, AnimationClipPtr clip) : ClipPlayback(std::move(clip)), name(std::move(name)) {}

  const std::string& Name() const { return name; }
  bool IsPlaying() const { return playing; }

  double speed = 1;  // plays backwards if negative

 private:
  friend class AnimationPlayer;
  std::string name;
  bool playing = false;
  float weight = 1, targetWeight = 1;
  double fade = 0;  // seconds until the target weight is reached
};

// A player without clips gets an empty one of half a second, so that code that waits for it continues.
class AnimationPlayer : public Component {
 public:
  void AddClip(AnimationClipPtr clip, const std::string& name);  // replaces a clip of the same name
  void AddClip(AnimationClip clip);
  // Finds a clip's state; null if there is none. The layout's clips come first.
  AnimationState* State(std::string_view name);
  AnimationState& DefaultState() { return *States().front(); }
  const std::vector<std::shared_ptr<AnimationState>>& States();

  // Plays a clip and stops all others. It continues from its current time, or restarts if it had ended. Returns false
  // if there is no such clip.
  bool Play(std::string_view name);
  void Play() { Play(DefaultState().Name()); }
  // Fades in a clip up to the weight, in addition to those that are playing.
  void Blend(std::string_view name, float weight, double fadeSeconds = 0.3);
  void Rewind();
  void Stop();  // resets the time, but keeps the shown values
  bool IsPlaying() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void Advance();
  void Put(AnimationClipPtr clip, const std::string& name);

  Setting<std::vector<AnimationClip>> clips{this, "clips"};
  Setting<bool> playAutomatically{this, "playAutomatically"};
  std::vector<std::shared_ptr<AnimationState>> states;
  bool isStandIn = false;  // the only clip is the empty stand-in
  double seen = 0;
  rx::Disposable frames;
};

}  // namespace engine
