// Plays cues: keeps what is to be heard, in unscaled time, and ends it after its length. SoundOutput makes it audible.

#pragma once

#include <map>

#include "engine/rx/subject.h"
#include "engine/sound/cue_sheet.h"

namespace engine {

enum class PlaybackStatus { Prepared = 1, Playing = 2, Removed = 3 };

// One cue being played. Copies mean the same one.
class Playback {
 public:
  Playback() = default;  // none: removed from the start

  uint32_t Id() const;  // 0: none
  PlaybackStatus Status() const;
  int64_t Time() const;  // played so far, in milliseconds
  void Stop(bool ignoresReleaseTime = false) const;
  void Pause() const;
  void Resume() const;
  void SetVolume(float volume) const;  // instead of what its source had; for fades

 private:
  friend class SoundSource;
  friend class SoundDevice;
  struct State;
  explicit Playback(std::shared_ptr<State> state) : state(std::move(state)) {}
  std::shared_ptr<State> state;
};

// Starts the cues of a sheet, each with the settings of that moment. What it plays stops with it.
class SoundSource {
 public:
  explicit SoundSource(CueSheetPtr sheet) : sheet(std::move(sheet)) {}
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;

  // The empty playback if the sheet has no such cue.
  Playback Start(std::string_view name) { return Start(sheet->Find(name)); }
  Playback Start(int id) { return Start(sheet->Find(id)); }

  std::string bus;  // whose volume its cues follow
  float volume = 1;
  float pitch = 0;          // in hundredths of a semitone
  float playbackRatio = 1;  // how fast time runs
  bool positioned = false;  // comes from its place in the world

 private:
  Playback Start(const Cue* cue);

  CueSheetPtr sheet;
  std::vector<Playback> playing;
};

// A playback as it is to be heard now.
struct Voice {
  uint32_t id;
  std::shared_ptr<const Cue> cue;
  float volume;  // with its bus and its release
  double speed;
  bool paused;
};

// The mixer.
class SoundDevice {
 public:
  static SoundDevice& Current();

  float BusVolume(std::string_view bus) const;
  void SetBusVolume(std::string_view bus, float volume) { volumes.insert_or_assign(std::string(bus), volume); }

  std::vector<Voice> Voices() const;  // in the order they started

  // The name of each cue that starts: for tests.
  rx::Observable<std::string> ObserveStarted() const { return started.Observe(); }

 private:
  friend class SoundSource;
  std::map<std::string, float, std::less<>> volumes;
  std::vector<Playback> playing;
  rx::Subject<std::string> started;
};

}  // namespace engine
