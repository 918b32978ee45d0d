// Manages playing sounds in unscaled time, and ends them after their length. SoundOutput makes them audible.

#pragma once

#include <map>

#include "engine/rx/subject.h"
#include "engine/sound/cue_sheet.h"

namespace engine {

enum class PlaybackStatus { Prepared = 1, Playing = 2, Removed = 3 };

// A handle to a playing cue. Copies refer to the same one.
class Playback {
 public:
  Playback() = default;  // a handle that was never playing

  uint32_t Id() const;  // 0 for an empty handle
  PlaybackStatus Status() const;
  int64_t Time() const;  // milliseconds played so far
  void Stop(bool ignoresReleaseTime = false) const;
  void Pause() const;
  void Resume() const;
  void SetVolume(float volume) const;  // overrides the source's volume, for fades

 private:
  friend class SoundSource;
  friend class SoundDevice;
  struct State;
  explicit Playback(std::shared_ptr<State> state) : state(std::move(state)) {}
  std::shared_ptr<State> state;
};

// Starts cues from a sheet with the source's current settings. Destroying the source stops them.
class SoundSource {
 public:
  explicit SoundSource(CueSheetPtr sheet) : sheet(std::move(sheet)) {}
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;

  // Returns an empty handle if the sheet lacks the cue.
  Playback Start(std::string_view name) { return Start(sheet->Find(name)); }
  Playback Start(int id) { return Start(sheet->Find(id)); }

  std::string bus;  // the mixer bus that controls the cues' volume
  float volume = 1;
  float pitch = 0;          // in hundredths of a semitone
  float playbackRatio = 1;  // factor for the speed
  bool positioned = false;  // if set, the sound comes from the object's position

 private:
  Playback Start(const Cue* cue);

  CueSheetPtr sheet;
  std::vector<Playback> playing;
};

// The current state of a playing cue, for the output.
struct Voice {
  uint32_t id;
  std::shared_ptr<const Cue> cue;
  float volume;  // includes the bus and the fade-out
  double speed;
  bool paused;
};

// The mixer.
class SoundDevice {
 public:
  static SoundDevice& Current();

  float BusVolume(std::string_view bus) const;
  void SetBusVolume(std::string_view bus, float volume) { volumes.insert_or_assign(std::string(bus), volume); }

  std::vector<Voice> Voices() const;  // in the order of their start

  // Emits the name of each starting cue: for tests.
  rx::Observable<std::string> ObserveStarted() const { return started.Observe(); }

 private:
  friend class SoundSource;
  std::map<std::string, float, std::less<>> volumes;
  std::vector<Playback> playing;
  rx::Subject<std::string> started;
};

}  // namespace engine
