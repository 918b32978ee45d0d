#include "features/gvg/field/war_models.h"

#include <set>

#include "app/asset_names/asset_names.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "pmaster/gvg_building.pb.h"
#include "schema/enumeration.h"

namespace gvg {
namespace {

using engine::Format;

engine::Task<> Load(std::string bundle, std::vector<std::string> names) {
  const auto request = assets::AsyncLoadingManager::Instance().Request({.dataPath = bundle, .names = std::move(names)});
  co_await request;
}

template <class T>
std::shared_ptr<const T> Loaded(const std::string& bundle, const std::string& name) {
  return assets::AsyncLoadingManager::Instance().GetData<T>(bundle, name);
}

}  // namespace

engine::SceneObject& WarModel::Place(engine::SceneObject& parent) const {
  engine::SceneObject& copy = engine::InstantiateChild(*prefab, parent);
  for (auto* const renderer : copy.GetAllInChildren<engine::MeshRenderer>()) {
    if (texture) renderer->properties.Set("_BaseTexture", texture);
  }
  return copy;
}

engine::Task<> WarModels::LoadAsync(const War& war) {
  std::set<eMapObjType> types{eMapObjType::Sanctuary, eMapObjType::BrokenWall};
  for (const auto* row : war.gvgBuildings) types.insert(CategoryOf(*row));

  std::vector<engine::Task<>> loads;
  for (const auto type : types) loads.push_back(LoadBuilding(type));
  for (const auto type : {eBeastType::BeastA, eBeastType::BeastB, eBeastType::BeastC}) loads.push_back(LoadBeast(type));
  co_await engine::WhenAll(std::move(loads));
}

engine::Task<> WarModels::LoadBuilding(eMapObjType type) {
  const auto bundle = Format(kBuildingIdFormat, static_cast<int>(type));
  const int variants = type == eMapObjType::Fortress ? kReviveCount + 1 : 1;
  std::vector<std::string> names;
  for (int i = 0; i < variants; ++i) {
    names.push_back(Format("{0}{1}00", bundle, i));
    names.push_back(Format("{0}{1}10", bundle, i));
  }
  co_await Load(bundle, names);
  for (size_t i = 0; i < names.size(); i += 2) {
    buildings[type].push_back(
        {Loaded<engine::SceneObject>(bundle, names[i]), Loaded<engine::Texture>(bundle, names[i + 1])});
  }
}

engine::Task<> WarModels::LoadBeast(eBeastType type) {
  const auto bundle = app::ToAssetBundleName(MonsterId(type)), name = app::ToAssetName(MonsterId(type));
  co_await Load(bundle, {name});
  beasts[type] = {Loaded<engine::SceneObject>(bundle, name), nullptr};
}

engine::Task<WarModel> WarModels::LoadPlayerAsync(const Player& player) {
  const std::string colours = "631100000", ofSide = player.team == eTeam::Red ? "631110000" : "631120000";
  const auto bundle = Format(kCharacterIdFormat, 0, static_cast<int>(player.job), player.gender), name = bundle + "00";
  co_await Load(colours, {ofSide});
  co_await Load(bundle, {name});
  // Loads the animations, which the caller reads from the open bundle.
  co_await Load(Format(kCharacterAnimFormat, 0), {});
  co_return WarModel{Loaded<engine::SceneObject>(bundle, name), Loaded<engine::Texture>(colours, ofSide)};
}

const WarModel& WarModels::Beast(eBeastType type) const {
  return beasts.at(schema::Known(static_cast<int64_t>(type), eBeastType::BeastA));
}

const std::vector<WarModel>& WarModels::BuildingVariants(eMapObjType type) const {
  static const std::vector<WarModel> none;
  const auto found = buildings.find(type);
  return found == buildings.end() ? none : found->second;
}

}  // namespace gvg
