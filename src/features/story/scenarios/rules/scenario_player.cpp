/*
 * Walks through a scenario's rows with the index `next`, which Play advances before it executes a
 * row; jumps, choices and End steer by overwriting it. Play returns at a pause or after the last
 * row. The index and the parameters stay, so Resume goes on with the row after the pause. Errors
 * from a row are rethrown with the script's name and the row's line, but a cancellation passes
 * unchanged.
 */
#include "features/story/scenarios/rules/scenario_player.h"

#include "engine/log.h"
#include "engine/text/format.h"

namespace story {

using engine::Task;

Task<> ScenarioPlayer::Start(std::shared_ptr<const Scenario> played, std::string label) {
  if (!played) throw engine::ArgumentNull("scenario");
  if (!played->fault.empty()) throw ScenarioError(played->fault);
  scenario = std::move(played);
  next = label.empty() ? 0 : RowOf(label);
  AdventureParameter::InjectInitial(parameters);
  co_await Play();
}

Task<> ScenarioPlayer::Resume() {
  if (isPaused) return Play();
  engine::LogError("Faield to resume scenario.");
  return engine::Finished();
}

size_t ScenarioPlayer::RowOf(const std::string& label) const {
  // For "Dungeon12" the last character that isn't a digit is at 6, so the second try is the first
  // 7 characters, "Dungeon".
  for (const std::string& name : {label, label.substr(0, label.find_last_not_of("0123456789") + 1)}) {
    if (scenario->labels.contains(name)) return scenario->labels.at(name);
  }
  throw ScenarioError(engine::Format("{0}: There is no label *{1}.", scenario->name, label));
}

Task<> ScenarioPlayer::Play() {
  constexpr int kMostRowsWithoutWait = 10'000;
  isPaused = false;
  for (int rowsWithoutWait = 0; !isPaused && next < scenario->rows.size();) {
    const ScenarioRow& row = scenario->rows[next++];
    try {
      const Task<> running = Execute(row);
      // A row whose task isn't done at once sets the count back to 0. Only 10,001 rows on end
      // without a wait are taken for an endless loop.
      rowsWithoutWait = running.IsDone() ? rowsWithoutWait + 1 : 0;
      co_await running;
      if (rowsWithoutWait > kMostRowsWithoutWait) throw engine::InvalidOperation("The script loops without waiting.");
    } catch (const engine::Cancelled&) {
      throw;
    } catch (const std::exception& error) {
      throw ScenarioError(*scenario, row.line, error.what());
    }
  }
}

Task<> ScenarioPlayer::Execute(ScenarioRow row) {
  // The row is a copy, so the scenario keeps its braces, and a row that is repeated gets the
  // values of that moment.
  for (std::string& arg : row.args) arg = parameters.Fill(arg);
  if (row.command == "Jump") {
    if (row.Arg(2).empty() || parameters.Holds(row.Arg(2))) next = RowOf(row.Arg(1));
  } else if (row.command == "Choice") {
    co_await OfferChoices();
  } else if (row.command == "Param") {
    parameters.SetText(row.Arg(1), row.Arg(2));
  } else if (row.command == "Pause") {
    isPaused = true;
  } else if (row.command == "End") {
    next = scenario->rows.size();
  } else if (const Command command = commands[row.command]) {
    co_await command(std::move(row));
  } else {
    throw engine::InvalidOperation(row.command + " can't be used here.");
  }
}

// Consecutive @Choice rows are offered together.
Task<> ScenarioPlayer::OfferChoices() {
  const auto& rows = scenario->rows;
  // `next` is already past the first choice. With choices in rows 4 to 6 it is 5 here, and the
  // chosen index 2 leads to the label in row 6.
  const size_t first = next - 1;
  std::vector<std::string> texts;
  for (size_t i = first; i < rows.size() && rows[i].command == "Choice"; ++i)
    texts.push_back(parameters.Fill(rows[i].Arg(2)));
  const size_t chosen = co_await choose(std::move(texts));
  next = RowOf(rows.at(first + chosen).Arg(1));
}

}  // namespace story
