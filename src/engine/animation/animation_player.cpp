/*
 * Keeps one state per clip name and advances those that play, once per frame in the animation
 * phase. States are applied in list order, each blended by its weight onto what the earlier ones
 * left. `Play` leaves a single state playing at full weight, while `Blend` adds one to the others.
 * The list is built on first use, so the methods that need it go through `States`.
 */
#include "engine/animation/animation_player.h"

#include <algorithm>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

const std::string& NameOf(const std::shared_ptr<AnimationState>& state) { return state->Name(); }

}  // namespace

const std::vector<std::shared_ptr<AnimationState>>& AnimationPlayer::States() {
  if (!states.empty()) return states;
  for (const auto& clip : clips.Get()) Put(std::make_shared<AnimationClip>(clip), clip.name);
  isStandIn = states.empty();
  if (isStandIn) Put(std::make_shared<AnimationClip>(), "default");
  return states;
}

void AnimationPlayer::Put(AnimationClipPtr clip, const std::string& name) {
  const auto state = std::make_shared<AnimationState>(name, std::move(clip));
  const auto same = std::ranges::find(states, name, NameOf);
  // A replacement takes the old one's place in the list, so the default state stays first, but it
  // starts as a new state: stopped and at time 0.
  same == states.end() ? states.push_back(state) : void(*same = state);
}

void AnimationPlayer::AddClip(AnimationClipPtr clip, const std::string& name) {
  // Loads the layout's clips first. Once the list has an entry, `States` no longer reads them.
  States();
  if (std::exchange(isStandIn, false)) states.clear();
  Put(std::move(clip), name);
}

void AnimationPlayer::AddClip(AnimationClip clip) {
  // Copied before the clip is moved from.
  const std::string name = clip.name;
  AddClip(std::make_shared<AnimationClip>(std::move(clip)), name);
}

AnimationState* AnimationPlayer::State(std::string_view name) {
  const auto found = std::ranges::find(States(), name, NameOf);
  return found == states.end() ? nullptr : found->get();
}

bool AnimationPlayer::Play(std::string_view name) {
  AnimationState* const state = State(name);
  if (!state) return false;
  for (const auto& other : states) other->playing = false;
  // An ended state restarts from the side it plays from: the clip's end if the speed is negative,
  // otherwise 0.
  if (state->HasEnded()) state->SetTime(state->speed < 0 ? state->Clip().length : 0);
  state->playing = true;
  // With both weights equal, a fade left over from `Blend` changes nothing.
  state->weight = state->targetWeight = 1;
  seen = FrameLoop::Current().Time().game;
  return true;
}

void AnimationPlayer::Blend(std::string_view name, float weight, double fadeSeconds) {
  AnimationState* const state = State(name);
  if (!state) return;
  // A state that wasn't playing fades in from 0; one that was goes on from its current weight.
  if (!std::exchange(state->playing, true)) state->weight = 0;
  state->targetWeight = weight;
  state->fade = fadeSeconds;
  if (fadeSeconds <= 0) state->weight = weight;
}

void AnimationPlayer::Rewind() {
  for (const auto& state : States()) state->SetTime(0);
}

void AnimationPlayer::Stop() {
  for (const auto& state : States()) {
    state->playing = false;
    state->SetTime(0);
  }
}

bool AnimationPlayer::IsPlaying() const {
  // Reads the list as it is, without building it: before first use nothing can be playing.
  return std::ranges::any_of(states, [](const auto& state) { return state->playing; });
}

void AnimationPlayer::Enabled() {
  FrameLoop& loop = FrameLoop::Current();
  // Starts counting from now, so the time spent disabled isn't played.
  seen = loop.Time().game;
  frames = loop.Every(Phase::Animation, [this] { Advance(); });
  if (playAutomatically) Play();
}

void AnimationPlayer::Disabled() { frames.Dispose(); }

void AnimationPlayer::Advance() {
  // `seen` is updated even when nothing plays, so that idle time isn't added to a later step.
  const double now = FrameLoop::Current().Time().game, passed = now - std::exchange(seen, now);
  if (!IsPlaying()) return;
  // Works on a copy, as an event handler may add or replace clips; the copy also keeps a replaced
  // state alive until the loop ends.
  for (const auto& state : std::vector(states)) {
    if (!state->playing) continue;
    if (state->fade > 0) {
      // Covers the share of the remaining way that this frame takes of the remaining time, which
      // gives an even fade. From 0 to 1 in 0.3 seconds, frames of 0.1 take 1/3, 1/2 and then all
      // of the rest, so the weight is about 0.33, 0.67 and 1.
      const double part = std::min(1.0, passed / state->fade);
      state->weight += (state->targetWeight - state->weight) * static_cast<float>(part);
      state->fade -= passed;
    }
    if (!state->ClipPlayback::Advance(Object(), passed, state->speed, state->weight)) state->playing = false;
  }
}

}  // namespace engine
