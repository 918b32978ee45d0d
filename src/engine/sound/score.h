// Music as text. A section has a chord for each bar; in it, parts play a melody, or a pattern that follows the chords:
//
//   { "tempo": 96, "steps": 8, "order": "A A",
//     "parts": { "tune": { "instrument": "flute" },
//                "harp": { "instrument": "harp", "octave": 3, "level": 0.5, "pattern": "1 5 8 10 8 5 8 5" } },
//     "sections": { "A": { "chords": "Dm Bb", "tune": "d4 . a4 . e5 . f5 . | d5 . . . - . . ." } } }
//
// Each step of a bar contains a note, "." to hold the last one, or "-" to end it; "d3+a3" are two notes at once.
// Patterns contain intervals above the chord's root. The tempo is in quarter notes a minute, and a step is an eighth.

#pragma once

#include <nlohmann/json_fwd.hpp>
#include <vector>

namespace engine {

struct Note;

struct Score {
  std::vector<Note> notes;
  double length = 0;  // in milliseconds; longer notes continue in the next loop
};

// Throws ArgumentError with the part that can't be read.
Score ReadScore(const nlohmann::json& score);

}  // namespace engine
