// Reads sounds and scores, and plays those that are short.

#include <nlohmann/json.hpp>

#include "engine/io/files.h"
#include "engine/sound/cue_sheet.h"
#include "support/fuzzer.h"

// Parses an input as a cue sheet and synthesizes those cues whose estimated length is small, which
// bounds the work for one input.
std::vector<std::string> fuzz::Seeds() {
  return {
      engine::ReadFile("data/package/in_build_voice.acb").value(),
      R"([{ "id": 1, "name": "tune", "length": -1, "release": 500, "score": { "tempo": 600, "steps": 2, "order": "a b a",
     "parts": { "flute": { "instrument": "flute", "level": 0.5, "pan": -0.2 },
                "bass": { "instrument": "bass", "octave": 2, "pattern": "1 5" } },
     "sections": { "a": { "chords": "Am F", "flute": "a4 . | - c5+e5" }, "b": { "chords": "G" } } } },
   { "id": 2, "name": "ah", "length": 90, "notes": [[0, 80, 660, "a", 440], [10, 80, 220]] }])"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  constexpr double kShort = 2000;
  engine::CueSheet sheet;
  // When the text isn't valid JSON, the sheet keeps its default value.
  try {
    sheet = engine::CueSheet::Parse(input);
  } catch (const nlohmann::json::exception&) {
  }
  for (const engine::Cue& cue : sheet.cues) {
    // Adds the period and the end of each note, which overestimates notes that overlap. Two notes
    // of 50 that start at 0 and 100 give 50 + 150 = 200, though the sound ends at 150.
    double sound = cue.period;
    for (const engine::Note& note : cue.notes) sound += note.start + note.length;
    if (sound < kShort) engine::Synthesize(cue.notes, cue.period);
  }
}
