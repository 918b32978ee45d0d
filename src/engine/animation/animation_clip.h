// A recorded movement: how an object and those below it change over time, and what is called on the way.

#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"

namespace engine {

class Layout;
class SceneObject;

// Calls an operation of the animated object's components by name: "ShowTelop".
struct AnimationEvent {
  double time = 0;
  std::string name;
  std::string text = {};  // what the author gave along
  double number = 0;
};
class AnimationEventHandler {
 public:
  virtual ~AnimationEventHandler() = default;
  virtual void OnAnimationEvent(const AnimationEvent& event) = 0;
};

// The local place of an object. An axis whose curve has no keys is left alone.
struct AnimationChannel {
  enum What : uint8_t { Position, Angles, Scale };

  std::string path;  // names of children: "arm/hand"; empty: the animated object itself
  What what = Position;
  std::array<Curve, 3> axes = {};
};

struct AnimationClip {
  std::string name = "default";
  double length = 0.5;
  bool loops = false;
  std::vector<AnimationEvent> events = {};
  std::vector<AnimationChannel> channels = {};

  // Puts the object where it is at that time; a weight below 1 goes only part of the way there.
  void Show(SceneObject& object, double time, float weight = 1) const;
  // Makes the calls that lie between two times; that of the first only `withFrom`.
  void Call(SceneObject& object, double from, bool withFrom, double to) const;
};
using AnimationClipPtr = std::shared_ptr<const AnimationClip>;

// {"name": "appear", "length": 1.2, "loops": false, "events": [{"time": 0.5, "name": "ShowTelop"}],
//  "channels": [{"path": "arm", "what": "Angles", "y": [[0, 0], [1, 90]]}]}
void ReadValue(const Layout& layout, AnimationClip& clip);
void ReadValue(const Layout& layout, AnimationEvent& event);
void ReadValue(const Layout& layout, AnimationChannel& channel);

// A clip on its way through an object, moved by hand.
class ClipPlayback {
 public:
  explicit ClipPlayback(AnimationClipPtr clip) : clip(std::move(clip)) {}

  const AnimationClip& Clip() const { return *clip; }
  double Time() const { return time; }
  void SetTime(double value);
  double NormalizedTime() const { return clip->length > 0 ? time / clip->length : 1; }
  void SetNormalizedTime(double value) { SetTime(value * clip->length); }

  // Moves on, makes the calls and shows the place. A clip that doesn't loop stays at its end, or at its start when it
  // runs backwards, and says false.
  bool Advance(SceneObject& object, double seconds, double speed, float weight = 1);
  bool HasEnded() const { return ended; }  // and its time was not set since

 private:
  AnimationClipPtr clip;
  double time = 0;    // counts on through loops
  bool fresh = true;  // its first moment was not shown yet
  bool ended = false;
};

}  // namespace engine
