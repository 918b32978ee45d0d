// A parsed scenario script. `features/story/scenarios` parses and plays it.

#pragma once

#include <map>
#include <string>
#include <vector>

namespace scene {

struct ScenarioRow {
  int line = 0;  // line number in the file
  std::string command;
  std::vector<std::string> args;

  // Returns an argument, counted from 1; empty if it is missing.
  std::string Arg(size_t number) const { return number - 1 < args.size() ? args[number - 1] : ""; }
};

class Scenario {
 public:
  std::string name;  // the file's name
  std::vector<ScenarioRow> rows;
  std::map<std::string, size_t> labels;           // index of the row after each label
  std::map<std::string, std::string> characters;  // picture files by speaker
  std::map<std::string, std::string> textures;    // picture files by background name
  std::string fault;                              // the reason if it can't be played; otherwise empty
};

}  // namespace scene
