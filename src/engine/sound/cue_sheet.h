// A list of sounds (cues), which are found by name or number.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/synthesizer.h"

namespace engine {

struct Note {
  double start = 0, length = 0;  // milliseconds
  double frequency = 0;
  std::string instrument = {};  // one of the synthesizer's; empty: plucked
  double bend = 0;              // the frequency at the note's end; 0: constant
  double level = 1, pan = 0;    // -1 is left
};

struct Cue {
  int id = 0;
  std::string name;
  int64_t length = 0;                  // in milliseconds; kLooping: until it is stopped
  int64_t release = 0;                 // length of the fade-out after a stop, in milliseconds
  std::string sound;                   // a WAV or Ogg asset, without its extension; or else
  std::function<Samples()> recording;  // decodes it on a worker; or else
  std::vector<Note> notes;
  double period = 0;  // length of a score's loop in milliseconds; 0: no loop

  static constexpr int64_t kLooping = -1;
};

struct CueSheet {
  std::vector<Cue> cues;

  const Cue* Find(std::string_view name) const;
  const Cue* Find(int id) const;

  // [{"id": 1, "name": "decide", "length": 350, "notes": [[0, 300, 660]]}, …]. A note may also name its instrument and
  // the frequency at its end; music has a "score" (engine/sound/score.h).
  static CueSheet Parse(std::string_view json);
};
using CueSheetPtr = std::shared_ptr<const CueSheet>;

// A relative path refers to the client's package. Returns null and logs an error if the file is missing or can't be
// read.
CueSheetPtr LoadCueSheet(const std::filesystem::path& file);

}  // namespace engine
