// Music as it is written. Sections have a chord for each bar; parts play melodies there, or repeat a pattern on the
// chords:
//
//   { "tempo": 96, "steps": 8, "order": "A A",
//     "parts": { "tune": { "instrument": "flute" },
//                "harp": { "instrument": "harp", "octave": 3, "level": 0.5, "pattern": "1 5 8 10 8 5 8 5" } },
//     "sections": { "A": { "chords": "Dm Bb", "tune": "d4 . a4 . e5 . f5 . | d5 . . . - . . ." } } }
//
// Each step of a bar has a note, "." that lets the last one go on, or "-" that ends it; "d3+a3" are two at once. In a
// pattern the notes are intervals above the chord's root. A tempo counts quarters a minute, a step is an eighth.

#pragma once

#include <nlohmann/json_fwd.hpp>
#include <vector>

namespace engine {

struct Note;

struct Score {
  std::vector<Note> notes;
  double length = 0;  // in milliseconds; what still sounds then is heard in the next round
};

// Throws ArgumentError and names what can't be read.
Score ReadScore(const nlohmann::json& score);

}  // namespace engine
