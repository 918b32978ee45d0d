// A timeline as data: tracks with clips that start at certain times. A TimelinePlayer plays it.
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
  double time = 0;      // since the start of the clip
  double duration = 0;  // duration of the clip
  float weight = 0;     // 0 to 1 while the clip eases in and out
};

// The action of a clip. Each playback uses a copy of the authored object.
class ClipBehaviour {
 public:
  virtual ~ClipBehaviour() = default;

  virtual void Created(TimelinePlayer&) {}  // at the start of the playback, wherever the clip is
  // Each time the playback enters the clip, even if it is shorter than a frame.
  virtual void Started(const ClipMoment&) {}
  virtual void Frame(const ClipMoment&) {}  // each frame within the clip
  virtual void Stopped() {}                 // once for each Started, even if the playback ends within the clip
};

// The state of one clip, for its track's mixer.
struct MixerInput : ClipMoment {
  ClipBehaviour* behaviour = nullptr;
  bool playing = false;  // true within the clip, whose weight may still be 0
};
class TrackMixer {
 public:
  virtual ~TrackMixer() = default;

  // `target` is what the track is bound to, or null.
  virtual void Started(TimelinePlayer&, Entity* /*target*/) {}
  virtual void Frame(const std::vector<MixerInput>& inputs) = 0;  // each frame, after the track's clips
  virtual void Stopped() {}
};

struct TimelineClip {
  double start = 0, duration = 0;
  double easeIn = 0, easeOut = 0;  // seconds in which the weight rises and falls
  std::string reference = {};      // the key of a reference that the clip needs from its player
  std::function<std::unique_ptr<ClipBehaviour>()> make;

  double End() const { return start + duration; }
  bool Contains(double time) const { return time >= start && time < End(); }
  ClipMoment At(double time) const;
};

enum class TrackTarget { None, Animator, Camera };

struct TimelineTrack {
  std::string name;
  TrackTarget target = TrackTarget::None;  // the type of object that the track must be bound to
  bool muted = false;                      // the player can override this
  std::vector<TimelineClip> clips = {};
  std::function<std::unique_ptr<TrackMixer>()> makeMixer = {};
};
using TimelineTrackPtr = std::shared_ptr<const TimelineTrack>;

// Immutable, so that many players can share it.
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
