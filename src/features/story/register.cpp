#include "features/story/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/story/chapters/dungeon_story_root_behaviour.h"
#include "features/story/scenarios/adventure_root_behaviour.h"
#include "features/story/scenarios/load_adventure.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "features/story/tutorials/scripted_tutorial.h"
#include "scene/surroundings.h"

namespace story {

void Register() {
  engine::Scenes::Register("adventure", [] { engine::Build<AdventureRootBehaviour>(); });
  engine::Scenes::Register("dungeon_story", [] { engine::Build<DungeonStoryRootBehaviour>(); });
  auto& surroundings = scene::Surroundings::Instance();
  surroundings.loadScenario = LoadScenarioWithPreload;
  surroundings.buildTutorial = [](const auto& script, scene::Scene& scene, scene::RootBehaviour& root) {
    return BuildScriptedTutorial(*script, scene, root);
  };
}

}  // namespace story
