// Loads a scenario for the scene "adventure":
//
//   Transition::Jump("adventure", co_await LoadScenarioWithPreload(stage.scenario_id()));

#pragma once

#include "engine/task/task.h"
#include "scene/args/story_args.h"

namespace story {

// Downloads the scenario and its files behind the loading gauge. Auto mode is as the player last set it.
engine::Task<std::shared_ptr<scene::AdventureArg>> LoadScenarioWithPreload(uint32_t scenarioId);

}  // namespace story
