/*
 * Makes the battle area reachable by name. Two scenes get functions that build their root objects,
 * layout names are linked to classes, and a hook in Surroundings lets code elsewhere start a
 * battle without including this area's headers.
 */
#include "features/battle/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/battle/entry/retry_battle_entry.h"
#include "features/battle/results/battle_result_root_behaviour.h"
#include "features/battle/sequence/scenes/battle_root_behaviour.h"
#include "features/battle/sequence/scenes/tutorial_battle_scenes.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"

namespace battle {

void Register() {
  engine::Scenes::Register("battle", [] { engine::Build<BattleRootBehaviour>(); });
  engine::Scenes::Register("battle_result", [] { engine::Build<BattleResultRootBehaviour>(); });
  scene::Data::SetClass<Top>("battle");
  scene::Data::SetClass<TopGvG>("battle_gvg");
  scene::Data::SetClass<IntroBattleTop>("intro_battle_top");
  scene::Data::SetClass<TutorialBattleTop>("tutorial_battle_top");
  using scene::Surroundings;
  Surroundings::Instance().enterBattle = [](const pmaster::Stage& stage, Surroundings::Entry entry) {
    using Interactor = RetryBattleEntryInteractor;
    // Every entry other than Demo starts as a tutorial, so a new Entry value would also take that
    // path until it gets its own case.
    return entry == Surroundings::Entry::Demo ? Interactor::EnterDemo(stage) : Interactor::EnterTutorial(stage);
  };
}

}  // namespace battle
