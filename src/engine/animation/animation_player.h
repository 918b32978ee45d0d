// Plays the recorded clips of an object: one by its name, others blended onto it.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"

namespace engine {

// One clip of a player.
class AnimationState : public ClipPlayback {
 public:
  AnimationState(std::string name, AnimationClipPtr clip) : ClipPlayback(std::move(clip)), name(std::move(name)) {}

  const std::string& Name() const { return name; }
  bool IsPlaying() const { return playing; }

  double speed = 1;  // below 0 it runs backwards

 private:
  friend class AnimationPlayer;
  std::string name;
  bool playing = false;
  float weight = 1, targetWeight = 1;
  double fade = 0;  // seconds until the target weight
};

// A player that was given no clips has one that takes half a second and moves nothing, so that whoever waits for it
// goes on.
class AnimationPlayer : public Component {
 public:
  void AddClip(AnimationClipPtr clip, const std::string& name);  // in place of one of that name
  void AddClip(AnimationClip clip);
  // None if it has no such clip. Those of the layout come first.
  AnimationState* State(std::string_view name);
  AnimationState& DefaultState() { return *States().front(); }
  const std::vector<std::shared_ptr<AnimationState>>& States();

  // Ends all others. What came to its end starts anew, else it goes on from its time. False if there is no such clip.
  bool Play(std::string_view name);
  void Play() { Play(DefaultState().Name()); }
  // Beside what plays, up to that weight.
  void Blend(std::string_view name, float weight, double fadeSeconds = 0.3);
  void Rewind();
  void Stop();  // and back to the start; what is shown stays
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
  bool isStandIn = false;  // its only clip came from nobody
  double seen = 0;
  rx::Disposable frames;
};

}  // namespace engine
