/*
 * Checks the requested mission type while the scene is constructed, before any root is bound to
 * it.
 */
#include "scene/menu/mission.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "scene/args/economy_args.h"

namespace scene {
namespace {

bool HasTab(MissionArgs::MissionType type) {
  using Type = MissionArgs::MissionType;
  return type <= Type::Event || type == Type::Important || type == Type::Advertising;
}

}  // namespace

Mission::Mission(Visit visit) : Scene(std::move(visit)) {
  const auto arg = GetArg<MissionArgs>();
  if (!arg || HasTab(arg->missionRestoreData.type)) return;
  engine::LogError(engine::Format("Invalid MissionType. Type:{0}", engine::EnumName(arg->missionRestoreData.type)));
  // On a forward move the history holds this same object, so the reset applies there too.
  arg->missionRestoreData = {};
}

}  // namespace scene
