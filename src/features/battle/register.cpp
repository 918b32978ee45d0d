#include "features/battle/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/battle/results/battle_result_root_behaviour.h"
#include "features/battle/sequence/scenes/battle_root_behaviour.h"
#include "features/battle/sequence/scenes/tutorial_battle_scenes.h"
#include "scene/navigation/scene_table.h"

namespace battle {

void Register() {
  engine::Scenes::Register("battle", [] { engine::Build<BattleRootBehaviour>(); });
  engine::Scenes::Register("battle_result", [] { engine::Build<BattleResultRootBehaviour>(); });
  scene::Data::SetClass<Top>("battle");
  scene::Data::SetClass<TopGvG>("battle_gvg");
  scene::Data::SetClass<IntroBattleTop>("intro_battle_top");
  scene::Data::SetClass<TutorialBattleTop>("tutorial_battle_top");
}

}  // namespace battle
