#include "features/battle/stage/battle_stage.h"

#include <map>
#include <set>

#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "figures/data/prefab.h"

namespace battle {
namespace {

using engine::Layout;

// The content of a stage's file. A worker thread creates its meshes, because that takes longer than a frame.
struct StageFile {
  Layout layout;                                  // without the meshes
  std::map<std::string, engine::MeshPtr> meshes;  // key: name of the child that shows the mesh
};

StageFile ReadStage(std::string_view text) {
  StageFile file{Layout::Parse(text)};
  std::vector<Layout> children = file.layout["@children"].Items();
  std::set<std::string> names;
  for (Layout& child : children) {
    const Layout name = child["@name"], type = child["@type"];
    if (!name || !names.insert(name.Text()).second) continue;  // the name only finds the first child with it
    // Skips meshes from other files: these need the open bundles, which belong to the main thread.
    const bool isModel = type && type.Text() == "MeshRenderer" && child["mesh"]["primitives"] && !child["mesh"]["from"];
    if (!isModel) continue;
    child["mesh"].Read(file.meshes[name.Text()]);
    child = child.Without("mesh");
  }
  file.layout = file.layout.With("@children", Layout(std::move(children)));
  return file;
}

}  // namespace

engine::Task<BattleStage> BattleStage::Load(uint32_t mapId) {
  figures::RegisterFigureComponents();
  engine::RegisterComponents<BattleCamera, BattleStageEffectView, BattleStageMapView, engine::Light>();

  const assets::CachedRequest request = assets::GetStageMapRequest(mapId);
  co_await *request;
  const std::string id = std::to_string(mapId);
  const auto file = assets::AsyncLoadingManager::Instance().GetData<engine::Asset>(id, id + ".prefab");
  if (!file) throw engine::InvalidOperation("The stage map " + id + " is missing.");
  const StageFile stageFile = co_await engine::OnWorker([file] { return ReadStage(file->content); });
  auto& background = engine::Build<engine::SceneObject>({.name = file->name, .layout = stageFile.layout});
  for (const auto& [name, mesh] : stageFile.meshes) background.Child(name)->Get<engine::MeshRenderer>()->mesh = mesh;
  if (!background.Get<BattleStageMapView>() || !background.Get<BattleCamera>() ||
      !background.Get<BattleStageEffectView>()) {
    background.Destroy();
    throw engine::InvalidOperation("The stage map " + id + " lacks its areas, camera or effects.");
  }

  const BattleStage stage{&background, background.Get<BattleStageMapView>(), background.Get<BattleCamera>(),
                          background.Get<BattleStageEffectView>()};
  stage.camera->SetMapView(*stage.mapView);
  co_return stage;
}

}  // namespace battle
