// Reads scenario scripts. docs/scenarios.md has the format.

#pragma once

#include <string_view>

#include "engine/errors.h"
#include "scene/args/scenario.h"

namespace story {

using scene::Scenario;
using scene::ScenarioRow;

// An error in a scenario script. The message begins with the file and the line.
struct ScenarioError : engine::Error {
  using Error::Error;
  ScenarioError(const Scenario& scenario, int line, std::string_view problem);
};

// Scripts can use the speakers and backgrounds of `common` without defining them. Throws ScenarioError.
Scenario ParseScenario(std::string name, std::string_view text, const Scenario& common = {});

// Reads "true" or "false"; an empty cell is `otherwise`. Throws FormatError for other texts.
bool ParseFlag(const std::string& cell, bool otherwise);
// Throws FormatError.
uint32_t ParseResourceId(std::string_view cell);

}  // namespace story
