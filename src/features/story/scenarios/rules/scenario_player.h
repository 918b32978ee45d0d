// Runs a scenario row by row. It knows labels, jumps, choices and parameters; whatever is seen or heard is a command
// that its owner registers.

#pragma once

#include <functional>
#include <memory>

#include "engine/task/task.h"
#include "features/story/scenarios/rules/adventure_parameter.h"
#include "features/story/scenarios/rules/scenario_script.h"

namespace story {

class ScenarioPlayer {
 public:
  // The scenario continues when the task is done. The row's parameters are filled in.
  using Command = std::function<engine::Task<>(ScenarioRow)>;
  // Answers with the index of the chosen text.
  using Chooser = std::function<engine::Task<size_t>(std::vector<std::string>)>;

  // An empty one removes it. A row whose command nobody has registered is an error.
  void SetCommand(const std::string& name, Command command) { commands[name] = std::move(command); }
  void SetChooser(Chooser value) { choose = std::move(value); }
  ScenarioParameters& Parameters() { return parameters; }
  const Scenario& Playing() const { return *scenario; }

  // Both are done when the scenario pauses or ends, and fail with ScenarioError. Without a label it starts at the top;
  // a numbered label that the script lacks, "Dungeon12", stands for the one without its number.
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
