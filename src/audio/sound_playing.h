// A playing sound whose progress and end can be observed.

#pragma once

#include <memory>

#include "audio/sound.h"
#include "audio/sound_values.h"
#include "engine/rx/property.h"

namespace audio {

// Checks its playback at the end of each frame, as long as it has references or observers.
class SoundPlaying : public std::enable_shared_from_this<SoundPlaying> {
 public:
  // A cue that can't be played has no length and stops at once.
  static std::shared_ptr<SoundPlaying> Play(SoundType type, const SoundId& cue);

  const SoundId& Id() const { return id; }
  SoundLength Length() const { return length; }
  void Stop() const { playback.Stop(); }

  // Also emits to observers that subscribe after the end.
  rx::Observable<rx::Unit> ObserveStopped() { return KeepingThis(stopped.Observe()); }
  // Emits the current position, then changes.
  rx::Observable<SoundDirectPosition> ObserveDirectPosition() { return KeepingThis(position.Observe()); }
  rx::Observable<SoundNormalizedPosition> ObserveNormalizedPosition();

 private:
  SoundPlaying(SoundId id, SoundLength length, engine::Playback playback);
  void Poll();

  template <class T>
  rx::Observable<T> KeepingThis(rx::Observable<T> stream) {
    return stream.Select([self = shared_from_this()](const T& value) { return value; });
  }

  SoundId id;
  SoundLength length;
  engine::Playback playback;
  rx::ReplaySubject<rx::Unit> stopped{1};
  rx::ReactiveProperty<SoundDirectPosition> position;
  rx::CompositeDisposable polling;
};

}  // namespace audio
