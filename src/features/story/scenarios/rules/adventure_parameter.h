// The parameters of a scenario, set by its script or by the game.

#pragma once

#include <map>
#include <string>
#include <string_view>

namespace story {

class ScenarioParameters {
 public:
  void SetText(const std::string& name, std::string text) { values[name] = std::move(text); }
  void SetFlag(const std::string& name, bool flag) { SetText(name, flag ? "true" : "false"); }

  // `condition` is a flag's name, with "!" in front for its opposite. A flag that was never set is false.
  bool Holds(const std::string& condition) const;
  // Replaces each "{name}" that has a value; others stay.
  std::string Fill(std::string_view text) const;

 private:
  std::map<std::string, std::string, std::less<>> values;
};

struct AdventureParameter {
  // Sets "player_name" if there is a player.
  static void InjectInitial(ScenarioParameters& parameters);
};

}  // namespace story
