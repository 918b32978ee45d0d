// Runs a scenario row by row. It handles labels, jumps, choices and parameters; everything that is seen or heard is a
// command that the owner registers.

#pragma once

#include <functional>
#include <memory>

#include "engine/task/task.h"
#include "features/story/scenarios/rules/adventure_parameter.h"
#include "features/story/scenarios/rules/scenario_script.h"

namespace story {

class ScenarioPlayer {
 public:
  // Executes a row, whose parameters are already filled in. The scenario continues when the task is done.
  using Command = std::function<engine::Task<>(ScenarioRow)>;
  // Offers the texts to the player and returns the index of the chosen one.
  using Chooser = std::function<engine::Task<size_t>(std::vector<std::string>)>;

  // An empty command removes the registration. A row without a registered command is an error.
  void SetCommand(const std::string& name, Command command) { commands[name] = std::move(command); }
  void SetChooser(Chooser value) { choose = std::move(value); }
  ScenarioParameters& Parameters() { return parameters; }
  const Scenario& Playing() const { return *scenario; }

  // Both tasks end when the scenario pauses or ends, and fail with ScenarioError. Without a label the scenario starts
  // at the top; if a numbered label such as "Dungeon12" is missing, "Dungeon" is used.
  engine::Task<> Start(std::shared_ptr<const Scenario> played, std::string label = {});
  engine::Task<> Resume();

 private:
  engine::Task<> Play();
  engine::Task<> Execute(ScenarioRow row);
  engine::Task<> OfferChoices();
  size_t RowOf(const std::string& label) const;

  engine::CheckedShared<const Scenario> scenario;
  std::map<std::string, Command> commands;
  Chooser choose;
  ScenarioParameters parameters;
  size_t next = 0;
  bool isPaused = false;
};

}  // namespace story
