// Reads scenario scripts. docs/scenarios.md has the format.

#pragma once

#include <string_view>

#include "engine/errors.h"
#include "scene/args/scenario.h"

namespace story {

using scene::Scenario;
using scene::ScenarioRow;

// Its text begins with the file and the line.
struct ScenarioError : engine::Error {
  using Error::Error;
  ScenarioError(const Scenario& scenario, int line, std::string_view problem);
};

// The speakers and backgrounds of `common` are known from the start. Throws ScenarioError.
Scenario ParseScenario(std::string name, std::string_view text, const Scenario& common = {});

// "true" or "false", `otherwise` for an empty cell; anything else throws FormatError.
bool ParseFlag(const std::string& cell, bool otherwise);
// Throws FormatError.
uint32_t ParseResourceId(std::string_view cell);

}  // namespace story
