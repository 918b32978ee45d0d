/*
 * Turns a cue sheet's JSON into cues and looks them up. LoadCueSheet reads the text from the
 * package and hands it to CueSheet::Parse, which checks the notes of each cue once they are read.
 * Parse reports bad content by throwing; LoadCueSheet logs that and returns null.
 */
#include "engine/sound/cue_sheet.h"

#include <algorithm>
#include <cmath>

#include "engine/errors.h"
#include "engine/io/file_in_use.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/io/json.h"
#include "engine/log.h"
#include "engine/sound/score.h"

namespace engine {
namespace {

// Notes take time for each of their samples, and a few bytes can ask for hours of them.
void CheckNotes(const std::vector<Note>& notes) {
  // The lengths of a cue's notes may add up to six times the longest sound, wherever the notes
  // start.
  constexpr double kHighest = 20'000, kLoudest = 10, kMostSound = 6 * kLongestSound;
  double sound = 0;
  for (const Note& note : notes) {
    // NaN fails here too, as both comparisons are false for it.
    const auto isWithin = [](double value, double limit) { return value >= 0 && value <= limit; };
    if (!isWithin(note.start, kLongestSound) || !isWithin(note.length, kLongestSound) ||
        !isWithin(note.frequency, kHighest) || !isWithin(note.bend, kHighest) || !isWithin(note.level, kLoudest) ||
        !isWithin(std::abs(note.pan), 1))
      throw FormatError("A note is too long, too high or too loud.");
    sound += note.length;
  }
  if (sound > kMostSound) throw FormatError("A cue has too many notes.");
}

}  // namespace

// The pointer leads into `cues`, so it is valid only while that list is unchanged. Among
// duplicates the first cue wins.
const Cue* CueSheet::Find(std::string_view name) const {
  const auto found = std::ranges::find(cues, name, &Cue::name);
  return found == cues.end() ? nullptr : &*found;
}

const Cue* CueSheet::Find(int id) const {
  const auto found = std::ranges::find(cues, id, &Cue::id);
  return found == cues.end() ? nullptr : &*found;
}

CueSheet CueSheet::Parse(std::string_view text) {
  CueSheet sheet;
  for (const auto& cue : ParseForeignJson(text)) {
    // A missing id, name or length throws; release and sound are optional.
    sheet.cues.push_back({.id = cue.at("id"),
                          .name = cue.at("name"),
                          .length = cue.at("length"),
                          .release = cue.value("release", int64_t{0}),
                          .sound = cue.value("sound", "")});
    Cue& read = sheet.cues.back();
    for (const auto& note : cue.value("notes", nlohmann::json::array())) {
      // [0, 300, 660] starts at once and lasts 300 ms at 660 Hz. Level and pan keep their
      // defaults.
      read.notes.push_back({note.at(0), note.at(1), note.at(2)});
      if (note.size() > 3) read.notes.back().instrument = note.at(3);
      if (note.size() > 4) read.notes.back().bend = note.at(4);
    }
    // A score replaces the notes listed above, so the check below covers whichever remain.
    if (cue.contains("score")) {
      Score score = ReadScore(cue.at("score"));
      read.notes = std::move(score.notes);
      read.period = score.length;
    }
    CheckNotes(read.notes);
  }
  return sheet;
}

CueSheetPtr LoadCueSheet(const std::filesystem::path& file) try {
  const FileInUse mark(AppFolders().Package() / file);
  const auto content = ReadFile(AppFolders().Package() / file);
  if (content) return std::make_shared<CueSheet>(CueSheet::Parse(*content));
  LogError("There is no cue sheet " + file.string() + ".");
  return nullptr;
} catch (const std::exception& problem) {
  LogError("The cue sheet " + file.string() + " can't be read: " + problem.what());
  return nullptr;
}

}  // namespace engine
