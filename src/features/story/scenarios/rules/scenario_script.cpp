/*
 * Turns a script into a Scenario, line by line. A trimmed line is skipped if it is blank or a
 * comment; otherwise it is a label, a command after "@", or a text. Definitions fill the maps of
 * speakers and backgrounds, everything else becomes a row. The line readers throw FormatError
 * without a place, and ParseScenario adds the file and line. Jumps and backgrounds are checked at
 * the end, because their targets may stand further down.
 */
#include "features/story/scenarios/rules/scenario_script.h"

#include <algorithm>
#include <boost/algorithm/string/trim.hpp>
#include <sstream>

#include "engine/text/format.h"
#include "engine/text/parse_number.h"

namespace story {
namespace {

using engine::Format;
using engine::FormatError;

// The number of arguments that each command accepts. A command has to be listed here before a
// script can use it, whether or not the player has it registered.
constexpr struct CommandForm {
  std::string_view name;
  size_t leastArgs, mostArgs;
  bool endsInText = false;  // the last argument is the rest of the line
} kCommandForms[] = {
    {"DefineCharacter", 2, 2, true},
    {"DefineBg", 2, 2},
    {"Bg", 1, 1},
    {"CharacterOff", 0, 1, true},
    {"Wait", 1, 1},
    {"Bgm", 1, 1},
    {"Se", 1, 1},
    {"Voice", 1, 1},
    {"Ambience", 1, 1},
    {"StopSound", 0, 2},
    {"Choice", 2, 2, true},
    {"Jump", 1, 2},
    {"Param", 2, 2, true},
    {"Pause", 0, 0},
    {"End", 0, 0},
    {"ScreenMovie", 1, 5},
    {"ScreenMovieStop", 0, 0},
    {"Tutorial", 1, 5},
};

// An argument "-" is empty.
ScenarioRow ReadCommand(const std::string& line) {
  std::istringstream words(line);
  ScenarioRow row;
  words >> row.command;
  const auto* const form = std::ranges::find(kCommandForms, row.command, &CommandForm::name);
  if (form == std::end(kCommandForms)) throw FormatError(Format("There is no command \"{0}\".", row.command));
  for (std::string word; words >> word;) {
    std::string rest;
    // In "Choice shop Go to the shop" one argument is there when "Go" is read, so the rest of the
    // line joins it as "Go to the shop". The rest keeps its spaces, which is why names with
    // several words work in these commands.
    if (form->endsInText && row.args.size() + 1 == form->mostArgs) std::getline(words, rest);
    row.args.push_back(word == "-" ? "" : word + rest);
  }
  if (row.args.size() < form->leastArgs || row.args.size() > form->mostArgs)
    throw FormatError(Format("{0} takes {1} to {2} arguments.", row.command, form->leastArgs, form->mostArgs));
  return row;
}

// The arguments of a text row are the speaker, the text and the speaker's picture. Narration has only the text. A
// picture of the same speaker with another face has its own name, such as "Maren (cross)".
ScenarioRow ReadText(const std::string& line, const Scenario& scenario) {
  // "Maren (cross): Oh." has the speaker "Maren (cross)", who decides the picture, and the name
  // "Maren", which is shown.
  const size_t colon = line.find(": ");
  const std::string speaker = colon == std::string::npos ? "" : line.substr(0, colon);
  const std::string name = speaker.substr(0, speaker.find(" ("));
  const auto character = scenario.characters.find(speaker);
  if (character != scenario.characters.end())
    return {.command = "Text", .args = {name, line.substr(colon + 2), character->second}};
  // An unknown speaker is no error, because narration can have a colon too: "Remember: it is
  // late." stays whole. Only a known name with an unknown face is rejected.
  if (scenario.characters.contains(name)) throw FormatError(Format("There is no picture of \"{0}\".", speaker));
  return {.command = "Text", .args = {"", line}};
}

void ReadLine(const std::string& line, int number, Scenario& scenario) {
  if (line.empty() || line.starts_with("//")) return;
  if (line.starts_with('*')) {
    // A label holds the index of the next row to be added. Definitions add none, so a label in
    // front of one means the first row after it. A label at the very end equals the number of
    // rows, and a jump to it ends the scenario.
    if (!scenario.labels.emplace(line.substr(1), scenario.rows.size()).second)
      throw FormatError(Format("The label {0} is there twice.", line));
    return;
  }
  ScenarioRow row = line.starts_with('@') ? ReadCommand(line.substr(1)) : ReadText(line, scenario);
  row.line = number;
  // A later definition of a name replaces the earlier one, also one from the common script. Texts
  // look up their speaker at once and need the definition above them, while backgrounds may be
  // defined below their use.
  if (row.command == "DefineCharacter")
    scenario.characters[row.Arg(2)] = row.Arg(1);
  else if (row.command == "DefineBg")
    scenario.textures[row.Arg(2)] = row.Arg(1);
  else
    scenario.rows.push_back(std::move(row));
}

void CheckReferences(const Scenario& scenario) {
  for (const ScenarioRow& row : scenario.rows) {
    const bool jumps = row.command == "Jump" || row.command == "Choice";
    // The label must exist exactly as written. Parameters aren't filled in yet, and there is no
    // second try without the number as in ScenarioPlayer::RowOf.
    if (jumps && !scenario.labels.contains(row.Arg(1)))
      throw ScenarioError(scenario, row.line, Format("There is no label *{0}.", row.Arg(1)));
    if (row.command == "Bg" && !scenario.textures.contains(row.Arg(1)))
      throw ScenarioError(scenario, row.line, Format("There is no background \"{0}\".", row.Arg(1)));
  }
}

}  // namespace

ScenarioError::ScenarioError(const Scenario& scenario, int line, std::string_view problem)
    : Error(Format("{0}:{1}: {2}", scenario.name, line, problem)) {}

Scenario ParseScenario(std::string name, std::string_view text, const Scenario& common) {
  Scenario scenario;
  scenario.name = std::move(name);
  scenario.characters = common.characters;
  scenario.textures = common.textures;
  std::istringstream lines{std::string(text)};
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    try {
      // Skipped lines count too, so the number in an error matches the script. Trimming also
      // removes the carriage return that getline leaves from Windows line ends.
      ReadLine(boost::algorithm::trim_copy(line), ++number, scenario);
    } catch (const FormatError& error) {
      throw ScenarioError(scenario, number, error.what());
    }
  }
  CheckReferences(scenario);
  return scenario;
}

bool ParseFlag(const std::string& cell, bool otherwise) {
  if (cell.empty()) return otherwise;
  if (cell != "true" && cell != "false") throw FormatError(Format("\"{0}\" is neither true nor false.", cell));
  return cell == "true";
}

uint32_t ParseResourceId(std::string_view cell) {
  const auto id = engine::ParseNumber<uint32_t>(cell);
  if (!id) throw FormatError(Format("Invalid resource id:{0}.", cell));
  return *id;
}

}  // namespace story
