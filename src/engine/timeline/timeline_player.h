// Plays timelines on a model, one at a time.

#pragma once

#include <map>

#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "engine/timeline/timeline.h"

namespace engine {

// Returns the target if it is a T, or an object's component of that type; otherwise null.
template <class T>
T* FindIn(Entity* target) {
  if (T* const found = dynamic_cast<T*>(target)) return found;
  const auto* object = dynamic_cast<SceneObject*>(target);
  return object ? object->Get<T>() : nullptr;
}

class TimelinePlayer : public Component {
 public:
  TimelinePlayer();
  ~TimelinePlayer() override;

  // Plays a timeline from the start at normal speed, beginning with this frame's Animation phase. The previous playback
  // ends: its active clips are stopped, but ObserveStopped doesn't emit. May be called anywhere, even by clips and
  // observers.
  void Play(TimelinePtr timeline);
  void Stop();
  bool IsPlaying() const { return play != nullptr; }
  const TimelinePtr& Asset() const { return asset; }  // the current or last timeline

  double Time() const { return time; }
  void SetTime(double value);  // applies from the next frame on
  float Speed() const { return speed; }
  void SetSpeed(float value) { speed = value; }  // for the current playback

  // Emits when a timeline without a loop reaches its end, and when Stop() ends one.
  rx::Observable<rx::Unit> ObserveStopped() const { return stopped.Observe(); }

  // These settings apply from the next playback on.
  void Bind(const TimelineTrackPtr& track, Weak<Entity> target);
  void SetMuted(const std::string& trackName, bool muted);  // for this player only

  // Sets an object or camera that clips refer to by a key.
  void SetReference(const std::string& key, Weak<Entity> target);
  template <class T>
  T* Reference(const std::string& key) const {
    return FindIn<T>(FindReference(key));
  }

 protected:
  void Enabled() override;
  void Disabled() override;  // pauses the playback
  void Destroyed() override;

 private:
  struct Graph;
  void Evaluate();
  void End();
  Entity* FindReference(const std::string& key) const;

  TimelinePtr asset;
  std::shared_ptr<Graph> play;
  unsigned plays = 0;
  double time = 0;
  double seen = 0;  // clock time of the last advance
  float speed = 1;
  bool jumped = false;  // the time was set, or nothing has been applied yet
  rx::Subject<rx::Unit> stopped;
  rx::Disposable frames;

  std::map<TimelineTrackPtr, Weak<Entity>> targets;
  std::map<std::string, bool> muted;
  std::map<std::string, Weak<Entity>> references;
};

}  // namespace engine
