// Plays timelines on a model, one at a time.

#pragma once

#include <map>

#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "engine/timeline/timeline.h"

namespace engine {

// The target itself if it is a T, or that component of it if it is an object; none for none.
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

  // From 0, at normal speed; its first frame comes with the frame's animations. What played before ends here: the clips
  // it was in are stopped, but ObserveStopped stays silent. May be called from anywhere, clips and ObserveStopped too.
  void Play(TimelinePtr timeline);
  void Stop();
  bool IsPlaying() const { return play != nullptr; }
  const TimelinePtr& Asset() const { return asset; }  // what played last

  double Time() const { return time; }
  void SetTime(double value);  // holds from the next frame on
  float Speed() const { return speed; }
  void SetSpeed(float value) { speed = value; }  // of this play

  // When a timeline that doesn't loop came to its end, and when Stop() ended one.
  rx::Observable<rx::Unit> ObserveStopped() const { return stopped.Observe(); }

  // These hold from the next play on.
  void Bind(const TimelineTrackPtr& track, Weak<Entity> target);
  void SetMuted(const std::string& trackName, bool muted);  // for this player only

  // What clips find by a key: whom they command, cameras.
  void SetReference(const std::string& key, Weak<Entity> target);
  template <class T>
  T* Reference(const std::string& key) const {
    return FindIn<T>(FindReference(key));
  }

 protected:
  void Enabled() override;
  void Disabled() override;  // it stands still meanwhile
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
  double seen = 0;  // the clock when it last moved
  float speed = 1;
  bool jumped = false;  // the time was set, or nothing was shown yet
  rx::Subject<rx::Unit> stopped;
  rx::Disposable frames;

  std::map<TimelineTrackPtr, Weak<Entity>> targets;
  std::map<std::string, bool> muted;
  std::map<std::string, Weak<Entity>> references;
};

}  // namespace engine
