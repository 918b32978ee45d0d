// Loads scenarios with their pictures and movies. A scenario is the only asset in the bundle with its id.

#pragma once

#include <memory>

#include "assets/loading/asset_request.h"
#include "engine/graphics/texture.h"
#include "engine/task/task.h"
#include "features/story/scenarios/rules/scenario_script.h"

namespace story {

using ScenarioPtr = std::shared_ptr<const Scenario>;

struct AdvResourceInfo {
  std::string fileName;
  bool isScreenMovie = false;  // movies are downloaded, but not loaded
  bool operator==(const AdvResourceInfo&) const = default;
};

// Lists each file that the scenario refers to once, in the order of first use.
std::vector<AdvResourceInfo> ParseResources(const Scenario& scenario);

struct AdventureAssetLoader {
  // Keeps the speakers and backgrounds that all scenarios share in memory.
  static engine::Task<> LoadCommonScenario();
  // A missing or broken script results in a scenario with a `fault`.
  static engine::Task<ScenarioPtr> LoadScenario(uint32_t id);
  // Loads a scenario and its files, to be played in the current scene.
  static engine::Task<ScenarioPtr> PrepareScenarioAsync(uint32_t id);

  static assets::AsyncLoadingRequest Request(const AdvResourceInfo& file, assets::Scope scope);
  // `fileName` is "bundle/asset", or one name for both.
  static engine::Task<engine::TexturePtr> LoadPicture(std::string fileName);
};

}  // namespace story
