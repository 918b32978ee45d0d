/*
 * Applies a clip's curves to an object and its children, and triggers the events that the time
 * passes. `ClipPlayback::Advance` moves the time, shows the values at the new time and then calls
 * the events, so handlers find the object already in its new pose. Looping clips keep a growing
 * time, which is folded into the clip's length for each use. The `ReadValue` overloads fill clips
 * from a layout; optional keys that are missing leave the defaults.
 */
#include "engine/animation/animation_clip.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/values/mix.h"

namespace engine {
namespace {

// Walks down one child name at a time and gives null as soon as one is missing. For "arm/hand" it
// takes "arm", drops four characters and goes on with "hand"; an empty path gives the object
// itself.
SceneObject* Find(SceneObject& object, std::string_view path) {
  SceneObject* found = &object;
  while (found && !path.empty()) {
    const size_t end = std::min(path.find('/'), path.size());
    found = found->Child(path.substr(0, end));
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return found;
}

glm::vec3 ValueAt(const AnimationChannel& channel, const glm::vec3& now, float time) {
  glm::vec3 value = now;
  for (int axis = 0; axis < 3; ++axis) {
    const Curve& curve = channel.axes[static_cast<size_t>(axis)];
    if (!curve.Keys().empty()) value[axis] = curve.Evaluate(time);
  }
  return value;
}

void Show(const AnimationChannel& channel, Transform& place, float time, float weight) {
  switch (channel.what) {
    case AnimationChannel::Position: {
      const auto now = place.LocalPosition();
      return place.SetLocalPosition(Mix(now, ValueAt(channel, now, time), weight));
    }
    case AnimationChannel::Angles: {
      // Keys are angles per axis, but the blend is done between whole rotations. Axes without keys
      // take their current angle.
      const auto turned = RotationFromAngles(ValueAt(channel, place.LocalAngles(), time));
      return place.SetLocalRotation(Mix(place.LocalRotation(), turned, weight));
    }
    case AnimationChannel::Scale: {
      const auto now = place.LocalScale();
      return place.SetLocalScale(Mix(now, ValueAt(channel, now, time), weight));
    }
  }
}

}  // namespace

void AnimationClip::Show(SceneObject& object, double time, float weight) const {
  for (const auto& channel : channels) {
    if (SceneObject* const target = Find(object, channel.path)) {
      engine::Show(channel, target->Transform(), static_cast<float>(time), weight);
    }
  }
}

void AnimationClip::Call(SceneObject& object, double from, bool withFrom, double to) const {
  std::vector<AnimationEvent> passed;
  for (const auto& event : events) {
    // Both ends are excluded here and `to` is added below, so adjoining spans don't trigger an
    // event twice: with steps 0 to 0.5 and 0.5 to 1, an event at 0.5 belongs to the first.
    const bool isInside = event.time > std::min(from, to) && event.time < std::max(from, to);
    const bool isEnd = event.time == to && from != to;
    if (isInside || isEnd || (event.time == from && withFrom)) passed.push_back(event);
  }
  // Orders by distance from the start, which is also right when running backwards. Events at the
  // same time keep the clip's order.
  std::ranges::stable_sort(passed, {}, [from](const auto& event) { return std::abs(event.time - from); });
  for (const auto& event : passed) {
    for (Component* const component : object.Components()) {
      if (auto* const handler = dynamic_cast<AnimationEventHandler*>(component)) handler->OnAnimationEvent(event);
    }
  }
}

void ReadValue(const Layout& layout, AnimationEvent& event) {
  layout["time"].Read(event.time);
  layout["name"].Read(event.name);
  if (const Layout text = layout["text"]) text.Read(event.text);
  if (const Layout number = layout["number"]) number.Read(event.number);
}

void ReadValue(const Layout& layout, AnimationChannel& channel) {
  if (const Layout path = layout["path"]) path.Read(channel.path);
  layout["what"].Read(channel.what);
  constexpr const char* kAxes[] = {"x", "y", "z"};
  for (size_t axis = 0; axis < channel.axes.size(); ++axis) {
    if (const Layout curve = layout[kAxes[axis]]) curve.Read(channel.axes[axis]);
  }
}

void ReadValue(const Layout& layout, AnimationClip& clip) {
  if (const Layout name = layout["name"]) name.Read(clip.name);
  if (const Layout length = layout["length"]) length.Read(clip.length);
  if (const Layout loops = layout["loops"]) loops.Read(clip.loops);
  if (const Layout events = layout["events"]) events.Read(clip.events);
  if (const Layout channels = layout["channels"]) channels.Read(clip.channels);
}

void ClipPlayback::SetTime(double value) {
  time = value;
  // Makes the next `Advance` include events exactly at the new time, which otherwise count as
  // already triggered.
  fresh = true;
  ended = false;
}

bool ClipPlayback::Advance(SceneObject& object, double seconds, double speed, float weight) {
  const auto playing = clip;  // an event may end this playback
  const double length = playing->length;
  bool withFrom = std::exchange(fresh, false);
  double from = time, to = time + seconds * speed;
  // A looping clip without a length is handled here too, as the code below divides by the length.
  if (!playing->loops || length <= 0) {
    const bool ends = speed < 0 ? to <= FrameTime::kSlack : to + FrameTime::kSlack >= length;
    // Snaps to the exact end, so that an event placed there is triggered even if the step stopped
    // just short of it.
    if (ends) to = speed < 0 ? 0 : length;
    time = to;
    // Time and end are stored before the events run, so a handler that calls `SetTime` isn't
    // overwritten.
    ended = ends;
    playing->Show(object, to, weight);
    playing->Call(object, from, withFrom, to);
    return !ends;
  }

  time = to;
  // Rounding down also folds negative times: with a length of 2, -0.25 becomes 1.75.
  const auto inLoop = [length](double at) { return at - std::floor(at / length) * length; };
  playing->Show(object, inLoop(to), weight);
  constexpr double kMostLoops = 100;  // in a frame, as a damaged clip may be infinitely short
  const double before = std::floor(from / length), loops = std::min(std::floor(to / length) - before, kMostLoops);
  // Finishes each loop that was passed, then starts the next at 0 with its first moment included.
  // With a length of 2, going from 1.5 to 4.5 calls 1.5 to 2 and 0 to 2 here, and 0 to 0.5 below.
  // Running backwards skips this, as the count isn't positive.
  for (int loop = 1; loop <= loops; ++loop) {
    playing->Call(object, inLoop(from), withFrom, length);
    from = (before + loop) * length;
    withFrom = true;
  }
  // A looping clip that runs backwards triggers its events down to the clip's start.
  playing->Call(object, inLoop(from), withFrom, to < from ? std::max(0.0, inLoop(from) + to - from) : inLoop(to));
  return true;
}

}  // namespace engine
