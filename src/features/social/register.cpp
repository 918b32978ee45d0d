#include "features/social/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/social/rankings/ranking_root_behaviour.h"
#include "features/social/titles/player_title_scene_root.h"

namespace social {

void Register() {
  engine::Scenes::Register("character_title", [] { engine::Build<PlayerTitleSceneRoot>(); });
  engine::Scenes::Register("ranking", [] { engine::Build<RankingRootBehaviour>(); });
}

}  // namespace social
