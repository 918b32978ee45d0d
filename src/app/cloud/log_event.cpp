#include "app/cloud/log_event.h"

#include "app/stored_data/player_queries.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"

namespace app {

using engine::Analytics;

void LogLevelUp(uint32_t level) {
  engine::AppServices().analytics->LogEvent(Analytics::LevelUpEvent, {{Analytics::LevelParameter, level}});
}

void LogSceneTransition(std::string_view sceneName) {
  if (IsFunctionalTutorialDone(StoredContext::Instance(), proto::FunctionalTutorialID::ImportantMission))
    engine::AppServices().analytics->LogEvent(sceneName);
}

}  // namespace app
