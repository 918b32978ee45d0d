/*
 * Loads a scenario, requests its files for the next scene and waits on the loading gauge before it
 * hands out the argument.
 */
#include "features/story/scenarios/load_adventure.h"

#include "app/save_data/save_data.h"
#include "assets/loading/async_loading_request.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "ui/indicators/loading_progress.h"

namespace story {

engine::Task<std::shared_ptr<scene::AdventureArg>> LoadScenarioWithPreload(uint32_t scenarioId) {
  const auto arg = std::make_shared<scene::AdventureArg>();
  arg->scenario = co_await AdventureAssetLoader::LoadScenario(scenarioId);
  arg->isAuto = app::SaveData::Instance().GetData(app::SaveDataKey::AdvAutoMode, 1) == 1;

  const auto files = ParseResources(*arg->scenario);
  // A scenario with a fault has no rows and so no files. It also returns here and fails only when
  // the player starts it.
  if (files.empty()) co_return arg;
  for (const auto& file : files) AdventureAssetLoader::Request(file, assets::Scope::NextScene);
  const engine::TaskSource<> loaded;
  ui::LoadingProgress::Instance().Show({.onComplete = [loaded] { loaded.SetResult(); }});
  co_await loaded.GetTask();
  co_return arg;
}

}  // namespace story
