// A recorded animation: movements of an object and its children over time, and events along the way.

#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"

namespace engine {

class Layout;
class SceneObject;

// Calls a method of the animated object's components by name, such as "ShowTelop".
struct AnimationEvent {
  double time = 0;
  std::string name;
  std::string text = {};  // an argument from the clip's author
  double number = 0;
};
class AnimationEventHandler {
 public:
  virtual ~AnimationEventHandler() = default;
  virtual void OnAnimationEvent(const AnimationEvent& event) = 0;
};

// The animated position, rotation or scale of an object. An axis without keys stays as it is.
struct AnimationChannel {
  enum What : uint8_t { Position, Angles, Scale };

  std::string path;  // child names such as "arm/hand"; empty for the animated object itself
  What what = Position;
  std::array<Curve, 3> axes = {};
};

struct AnimationClip {
  std::string name = "default";
  double length = 0.5;
  bool loops = false;
  std::vector<AnimationEvent> events = {};
  std::vector<AnimationChannel> channels = {};

  // Applies the clip's values at that time. With a weight below 1 they are blended with the current ones.
  void Show(SceneObject& object, double time, float weight = 1) const;
  // Triggers the events between two times. An event exactly at `from` only counts if `withFrom` is set.
  void Call(SceneObject& object, double from, bool withFrom, double to) const;
};
using AnimationClipPtr = std::shared_ptr<const AnimationClip>;

// Reads {"name": "appear", "length": 1.2, "loops": false, "events": [{"time": 0.5, "name": "ShowTelop"}],
//  "channels": [{"path": "arm", "what": "Angles", "y": [[0, 0], [1, 90]]}]}
void ReadValue(const Layout& layout, AnimationClip& clip);
void ReadValue(const Layout& layout, AnimationEvent& event);
void ReadValue(const Layout& layout, AnimationChannel& channel);

// The playback state of a clip, advanced by its owner.
class ClipPlayback {
 public:
  explicit ClipPlayback(AnimationClipPtr clip) : clip(std::move(clip)) {}

  const AnimationClip& Clip() const { return *clip; }
  double Time() const { return time; }
  void SetTime(double value);
  double NormalizedTime() const { return clip->length > 0 ? time / clip->length : 1; }
  void SetNormalizedTime(double value) { SetTime(value * clip->length); }

  // Advances the time, triggers events and applies the values. Returns false if a clip without a loop has reached its
  // end, or its start when running backwards; it then stays there.
  bool Advance(SceneObject& object, double seconds, double speed, float weight = 1);
  bool HasEnded() const { return ended; }  // false again once the time is set

 private:
  AnimationClipPtr clip;
  double time = 0;    // keeps increasing through loops
  bool fresh = true;  // the first moment wasn't applied yet
  bool ended = false;
};

}  // namespace engine
