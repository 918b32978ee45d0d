// What happens at which moment of an action, as data: tracks with clips. A TimelinePlayer plays it.
//
//   struct Flash : ClipBehaviour {
//     Color color;  // what an author sets
//     void Started(const ClipMoment&) override { … }
//   };
//   TimelineTrack track{.name = "Flash Track", .clips = {MakeClip(0.5, 0.2, Flash{.color = kWhite})}};

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Entity;
class TimelinePlayer;

struct ClipMoment {
  double time = 0;      // since the clip's start
  double duration = 0;  // of the clip
  float weight = 0;     // 0 to 1, as it eases in and out
};

// What a clip does. Each play makes a copy of the authored one.
class ClipBehaviour {
 public:
  virtual ~ClipBehaviour() = default;

  virtual void Created(TimelinePlayer&) {}    // when the play begins, wherever the clip lies
  virtual void Started(const ClipMoment&) {}  // once each time the time enters it; however short it is
  virtual void Frame(const ClipMoment&) {}    // each frame inside
  virtual void Stopped() {}                   // once for each start, also when the play ends in the middle
};

// What a track does with all its clips.
struct MixerInput : ClipMoment {
  ClipBehaviour* behaviour = nullptr;
  bool playing = false;  // the time is inside; its weight may still be 0
};
class TrackMixer {
 public:
  virtual ~TrackMixer() = default;

  // The target is what the track was bound to, or none.
  virtual void Started(TimelinePlayer&, Entity* /*target*/) {}
  virtual void Frame(const std::vector<MixerInput>& inputs) = 0;  // each frame of the play, after its clips
  virtual void Stopped() {}
};

struct TimelineClip {
  double start = 0, duration = 0;
  double easeIn = 0, easeOut = 0;  // how long its weight rises and falls
  std::string reference = {};      // the key under which it finds what it needs from its player, if it says so
  std::function<std::unique_ptr<ClipBehaviour>()> make;

  double End() const { return start + duration; }
  bool Contains(double time) const { return time >= start && time < End(); }
  ClipMoment At(double time) const;
};

enum class TrackTarget { None, Animator, Camera };

struct TimelineTrack {
  std::string name;
  TrackTarget target = TrackTarget::None;  // what kind of thing it wants to be bound to
  bool muted = false;                      // unless the player says otherwise
  std::vector<TimelineClip> clips = {};
  std::function<std::unique_ptr<TrackMixer>()> makeMixer = {};
};
using TimelineTrackPtr = std::shared_ptr<const TimelineTrack>;

// Many players may share one.
struct Timeline {
  std::string name;
  double duration = 0;
  bool loops = false;
  std::vector<TimelineTrackPtr> tracks = {};
};
using TimelinePtr = std::shared_ptr<const Timeline>;

template <class Behaviour>
TimelineClip MakeClip(double start, double duration, Behaviour authored) {
  return {.start = start, .duration = duration, .make = [authored = std::move(authored)] {
            return std::make_unique<Behaviour>(authored);
          }};
}

}  // namespace engine
