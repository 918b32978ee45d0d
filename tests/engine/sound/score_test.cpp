/*
 * Checks that ReadScore turns the JSON of a piece into timed notes and that Synthesize turns notes
 * into samples. Times are in milliseconds, frequencies in hertz. The score tests start from Piece
 * and vary the tune or a single value; the synthesizer tests look for jumps between neighbouring
 * samples, which would be heard as clicks.
 */
#include "engine/sound/score.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/sound/cue_sheet.h"
#include "engine/sound/synthesizer.h"
#include "engine/text/format.h"

namespace engine {
namespace {

using nlohmann::json;

// A piece of two bars at 240 quarters a minute, so that each step takes an eighth of a second.
json Piece(const std::string& tune) {
  return {
      {"tempo", 240},
      {"steps", 2},
      {"order", "a"},
      {"parts",
       {{"tune", {{"instrument", "flute"}}}, {"bass", {{"instrument", "bass"}, {"octave", 2}, {"pattern", "1 5"}}}}},
      {"sections", {{"a", {{"chords", "Am F"}, {"tune", tune}}}}}};
}

TEST(ScoreTest, ReadsMelodiesAndPatterns) {
  const Score score = ReadScore(Piece("a4 . | - c5+e5"));
  EXPECT_EQ(score.length, 500);
  std::vector<std::string> notes;
  for (const Note& note : score.notes)
    notes.push_back(Format("{0} {1} {2} {3:0}", note.instrument, note.start, note.length, note.frequency));
  // A step takes 60000 / 240 / 2 = 125. The dot prolongs a4 to 250, the dash is a rest, and the
  // plus puts two notes on one step. The bass plays the root and fifth of each chord: A at 110 and
  // E at 165, then F at 87 and C at 131.
  EXPECT_THAT(notes, testing::ElementsAre("bass 0 125 110", "bass 125 125 165", "bass 250 125 87", "bass 375 125 131",
                                          "flute 0 250 440", "flute 375 125 523", "flute 375 125 659"));
}

TEST(ScoreTest, ErrorsContainTheInvalidPart) {
  const std::pair<const char*, const char*> cases[] = {
      {"a4 . .", "3 steps instead of 4"}, {"h4 . . .", "\"h4\""}, {"a . . .", "\"a\""}};
  for (const auto& [tune, fault] : cases) {
    try {
      ReadScore(Piece(tune));
      // Reached if nothing is thrown, which would otherwise pass unnoticed.
      ADD_FAILURE() << tune;
    } catch (const ArgumentError& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(fault));
    }
  }
}

TEST(ScoreTest, ShortTextsCantStandForGigabytes) {
  // A tempo of 0.01, for example, would make each quarter last 6000 seconds.
  const std::pair<const char*, json> cases[] = {
      {"steps", 4'000'000'000}, {"steps", 0}, {"tempo", 1e9}, {"tempo", 0}, {"tempo", 0.01}};
  for (const auto& [key, value] : cases) {
    json piece = Piece("a4 . . .");
    piece[key] = value;
    EXPECT_THROW(ReadScore(piece), ArgumentError) << key << value;
  }
  EXPECT_THROW(CueSheet::Parse(R"([{ "id": 1, "name": "", "length": 1, "notes": [[0, 1e12, 440]] }])"), FormatError);
}

TEST(SynthesizerTest, LoopContinuesNotesAtItsStart) {
  const Note late{.start = 400, .length = 100, .frequency = 440, .instrument = "strings"};
  const Samples samples = Synthesize({late}, 500);
  ASSERT_EQ(samples.size(), SamplesIn(500));
  // The note ends with the loop at 500, so sound at 20 is its ringing carried over to the start.
  EXPECT_NE(samples[SamplesIn(20)][0], 0);
  int largest = 0;
  for (size_t i = 1; i < samples.size(); ++i) largest = std::max(largest, std::abs(samples[i][0] - samples[i - 1][0]));
  EXPECT_LE(std::abs(samples.front()[0] - samples.back()[0]), largest) << "nothing clicks where it begins again";
}

TEST(SynthesizerTest, EchoContinuesAtTheStartOfALoop) {
  const Samples samples = Synthesize({{.length = 1000, .frequency = 10, .instrument = "flute"}}, 1000);
  for (size_t i = 0; i < samples.size(); ++i) {
    // The modulo pairs the last sample with the first. At 10 hertz, ten whole waves fit into the
    // loop and neighbours differ little, so a large step isn't due to the note itself.
    const int step = samples[(i + 1) % samples.size()][0] - samples[i][0];
    EXPECT_LT(std::abs(step), 100) << "a click after " << i << " samples";
  }
}

TEST(SynthesizerTest, SungNotesFadeOut) {
  // At 220 hertz a millisecond is 0.22 of a wave, so the three notes end at different points of
  // it.
  for (const double length : {100.0, 101.0, 102.0}) {
    const Samples samples = Synthesize({{.length = length, .frequency = 220, .instrument = "a"}});
    EXPECT_GT(samples.size(), SamplesIn(length));
    EXPECT_LT(std::abs(samples.back()[0]), 50) << "nothing clicks at the end";
  }
}

}  // namespace
}  // namespace engine
