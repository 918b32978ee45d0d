/*
 * Turns scenario ids and file names into asset requests and waits for them. The common script is
 * parsed first, and the script with the id then starts out with its speakers and backgrounds.
 * ParseResources goes through the parsed rows for pictures and movies, which Request orders one at
 * a time. A script that comes back null or doesn't parse ends up as the scenario's fault instead
 * of an exception.
 */
#include "features/story/scenarios/rules/adventure_asset_loader.h"

#include <algorithm>

#include "assets/loading/async_loading_manager.h"
#include "engine/text/blank.h"

namespace story {
namespace {

using assets::AsyncLoadingManager;
using assets::Option;
using engine::Task;

constexpr char kCommonScenario[] = "350000000";

// The part before the first slash is the bundle, the next part the asset, and anything after a
// second slash is dropped. "bg/forest/day" gives "bg" and "forest"; "forest" alone gives "forest"
// for both.
assets::AssetRequest ToAssetRequest(const std::string& fileName) {
  if (engine::IsBlank(fileName)) throw engine::ArgumentError("FileName is empty.", "fileName");
  const size_t slash = fileName.find('/');
  const std::string rest = slash == std::string::npos ? fileName : fileName.substr(slash + 1);
  return {.dataPath = fileName.substr(0, slash), .names = {rest.substr(0, rest.find('/'))}};
}

Task<engine::AssetPointer> LoadScript(std::string name, assets::Scope scope) {
  const auto request = AsyncLoadingManager::Instance().Request(
      {.dataPath = name, .names = {name}, .scope = scope, .option = Option::Async | Option::Optional});
  co_await request;
  co_return request.GetData<engine::Asset>();
}

Scenario ParseScript(const std::string& name, const engine::AssetPointer& script, const Scenario& common) {
  if (!script) throw ScenarioError("There is no scenario " + name + ".");
  return ParseScenario(script->path, script->content, common);
}

}  // namespace

std::vector<AdvResourceInfo> ParseResources(const Scenario& scenario) {
  std::vector<AdvResourceInfo> files;
  const auto add = [&files](const std::string& name, bool isMovie) {
    if (name.empty()) return;
    const auto known = std::ranges::find(files, name, &AdvResourceInfo::fileName);
    if (known == files.end()) return files.push_back({name, isMovie});
    known->isScreenMovie = isMovie;
  };
  for (const ScenarioRow& row : scenario.rows) {
    if (row.command == "Text") add(row.Arg(3), false);
    // The lookup can't fail for a parsed scenario, since ParseScenario has checked its Bg rows
    // against the textures.
    if (row.command == "Bg") add(scenario.textures.at(row.Arg(1)), false);
    if (row.command == "ScreenMovie") add(row.Arg(1), true);
  }
  return files;
}

Task<> AdventureAssetLoader::LoadCommonScenario() { co_await LoadScript(kCommonScenario, assets::Scope::Resident); }

Task<ScenarioPtr> AdventureAssetLoader::LoadScenario(uint32_t id) {
  const std::string name = std::to_string(id);
  const auto common = co_await LoadScript(kCommonScenario, assets::Scope::Resident);
  const auto script = co_await LoadScript(name, assets::Scope::Current);
  const auto scenario = std::make_shared<Scenario>();
  // The scenario is assigned only after both scripts have parsed, so one with a fault has no rows
  // or labels. An error in the common script counts as a fault of this scenario too.
  try {
    *scenario = ParseScript(name, script, ParseScript(kCommonScenario, common, {}));
  } catch (const ScenarioError& error) {
    scenario->fault = error.what();
  }
  co_return scenario;
}

Task<ScenarioPtr> AdventureAssetLoader::PrepareScenarioAsync(uint32_t id) {
  const ScenarioPtr scenario = co_await LoadScenario(id);
  std::vector<assets::AsyncLoadingRequest> requests;
  // All requests are made before the first wait, so that no file has to wait for the one before it
  // to be requested.
  for (const auto& file : ParseResources(*scenario)) requests.push_back(Request(file, assets::Scope::Current));
  for (const auto& request : requests) co_await request;
  co_return scenario;
}

assets::AsyncLoadingRequest AdventureAssetLoader::Request(const AdvResourceInfo& file, assets::Scope scope) {
  assets::AssetRequest request = ToAssetRequest(file.fileName);
  request.scope = scope;
  request.option = Option::Async | Option::AddLoadIndicator;
  if (file.isScreenMovie) request.option = request.option | Option::OnlyGetServer | Option::ReadFromShareFolder;
  return AsyncLoadingManager::Instance().Request(std::move(request));
}

Task<engine::TexturePtr> AdventureAssetLoader::LoadPicture(std::string fileName) {
  const auto request = AsyncLoadingManager::Instance().Request(ToAssetRequest(fileName));
  co_await request;
  co_return request.GetData<engine::Texture>();
}

}  // namespace story
