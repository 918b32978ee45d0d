// A parsed scenario script, as scenes hand it on. `features/story/scenarios` reads and plays it.

#pragma once

#include <map>
#include <string>
#include <vector>

namespace scene {

struct ScenarioRow {
  int line = 0;  // in its file
  std::string command;
  std::vector<std::string> args;

  // Counted from 1; empty if there is none.
  std::string Arg(size_t number) const { return number - 1 < args.size() ? args[number - 1] : ""; }
};

class Scenario {
 public:
  std::string name;  // of its file
  std::vector<ScenarioRow> rows;
  std::map<std::string, size_t> labels;           // the index of the row that follows each
  std::map<std::string, std::string> characters;  // picture files by the speaker's name
  std::map<std::string, std::string> textures;    // picture files by the background's name
  std::string fault;                              // why it can't be played; empty if it can
};

}  // namespace scene
