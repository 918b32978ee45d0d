#include "features/goals/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/goals/achievements/screen/achievement_scene_root.h"
#include "features/goals/events/portal/event_portal_root_behaviour.h"
#include "features/goals/events/screen/event_root_behaviour.h"
#include "features/goals/missions/screen/mission_root_behaviour.h"

namespace goals {

void Register() {
  engine::Scenes::Register("achievement", [] { engine::Build<AchievementSceneRoot>(); });
  engine::Scenes::Register("event", [] { engine::Build<EventRootBehaviour>(); });
  engine::Scenes::Register("event_portal", [] { engine::Build<EventPortalRootBehaviour>(); });
  engine::Scenes::Register("mission", [] { engine::Build<MissionRootBehaviour>(); });
}

}  // namespace goals
