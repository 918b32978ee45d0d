#include "engine/sound/score.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/errors.h"
#include "engine/sound/cue_sheet.h"

namespace engine {
namespace {

using Tokens = std::vector<std::string>;

Tokens Split(const std::string& text, char separator = ' ') {
  Tokens tokens;
  std::istringstream stream(text);
  for (std::string token; std::getline(stream, token, separator);)
    if (!token.empty() && token != "|") tokens.push_back(token);
  return tokens;
}

// Returns semitones above C for a name such as "d" or "Bb".
int PitchClass(std::string_view name) {
  constexpr int kOfLetters[] = {9, 11, 0, 2, 4, 5, 7};  // from A to G
  const char letter = name.empty() ? '?' : static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
  if (letter < 'a' || letter > 'g') throw ArgumentError("A score has no note \"" + std::string(name) + "\".", "score");
  const int accidental = name.size() < 2 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
  return kOfLetters[letter - 'a'] + accidental;
}

constexpr int kHighestOctave = 8;

double FrequencyOf(int semitonesAboveC0) { return 16.3516 * std::exp2(semitonesAboveC0 / 12.0); }

// Reads a note with its octave: "c#5".
int ReadNote(const std::string& text) {
  const char octave = text.back();
  if (octave < '0' || octave > '0' + kHighestOctave)
    throw ArgumentError("The note \"" + text + "\" has no octave.", "score");
  return PitchClass(text) + 12 * (octave - '0');
}

// Converts a musical interval to semitones: 1 is the root, 8 the octave.
int ReadInterval(const std::string& text, const std::string& chord) {
  const bool isMinor = chord.ends_with('m');
  const int interval = std::atoi(text.c_str()), steps = (interval - 1) % 7;
  const int semitones[] = {0, 2, isMinor ? 3 : 4, 5, 7, isMinor ? 8 : 9, 10};
  if (interval < 1 || interval > 7 * kHighestOctave)
    throw ArgumentError("A pattern has no interval \"" + text + "\".", "score");
  return PitchClass(chord) + semitones[steps] + 12 * ((interval - 1) / 7);
}

struct Part {
  Note sound;  // the part's settings that all notes share
  int octave = 3;
  Tokens pattern;
};

class Writer {
 public:
  explicit Writer(const nlohmann::json& score)
      : steps(size_t(score.value("steps", int64_t{8}))), step(30'000 / score.at("tempo").get<double>()) {
    constexpr size_t kMostSteps = 64;
    constexpr double kShortestStep = 20;
    if (steps < 1 || steps > kMostSteps) throw ArgumentError("A score has 1 to 64 steps in a bar.", "score");
    if (!(step >= kShortestStep)) throw ArgumentError("A score's tempo is between 1 and 1500.", "score");
    for (const auto& [name, json] : score.at("parts").items()) {
      Part& part = parts[name];
      part.sound.instrument = json.at("instrument");
      part.sound.level = json.value("level", 1.0);
      part.sound.pan = json.value("pan", 0.0);
      part.octave = std::clamp(json.value("octave", 3), 0, kHighestOctave);
      part.pattern = Split(json.value("pattern", ""));
    }
  }

  void Play(const std::string& name, const nlohmann::json& section) {
    const Tokens chords = Split(section.at("chords"));
    const double end = score.length + static_cast<double>(chords.size() * steps) * step;
    if (end > kLongestSound) throw ArgumentError("A score is longer than ten minutes.", "score");
    for (const auto& [partName, part] : parts) {
      const Tokens written = Split(section.value(partName, ""));
      const Tokens& tokens = written.empty() ? part.pattern : written;
      const size_t period = written.empty() || written.size() == 1 ? tokens.size() : chords.size() * steps;
      if (tokens.size() != period || (written.empty() && !tokens.empty() && steps % tokens.size() != 0))
        throw ArgumentError("\"" + partName + "\" in section \"" + name + "\" has " + std::to_string(tokens.size()) +
                                " steps instead of " + std::to_string(period) + ".",
                            "score");
      if (!tokens.empty()) Play(part, tokens, chords, written.empty());
    }
    score.length = end;
  }

  Score score;

 private:
  void Play(const Part& part, const Tokens& tokens, const Tokens& chords, bool isPattern) {
    std::vector<size_t> sounding;
    for (size_t i = 0; i < chords.size() * steps; ++i) {
      const std::string& token = tokens[i % tokens.size()];
      if (token != ".") sounding.clear();
      if (token != "." && token != "-") {
        for (const std::string& each : Split(token, '+')) {
          sounding.push_back(score.notes.size());
          Note& note = score.notes.emplace_back(part.sound);
          note.start = score.length + static_cast<double>(i) * step;
          note.frequency =
              FrequencyOf(isPattern ? ReadInterval(each, chords[i / steps]) + 12 * part.octave : ReadNote(each));
        }
      }
      for (const size_t index : sounding) score.notes[index].length += step;
      played += sounding.size();
      if (played > kMostPlayed) throw ArgumentError("A score has too many notes.", "score");
    }
  }

  // The steps of all notes together, since few bytes can repeat many notes. The game's own pieces have some thousands.
  static constexpr size_t kMostPlayed = 200'000;

  size_t steps, played = 0;
  double step;  // in milliseconds
  std::map<std::string, Part> parts;
};

}  // namespace

Score ReadScore(const nlohmann::json& score) {
  Writer writer(score);
  for (const std::string& section : Split(score.at("order"))) writer.Play(section, score.at("sections").at(section));
  return std::move(writer.score);
}

}  // namespace engine
