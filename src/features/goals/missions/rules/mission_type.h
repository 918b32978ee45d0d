// The kinds and states of missions.

#pragma once

#include "scene/args/economy_args.h"

namespace goals {

using MissionType = scene::MissionArgs::MissionType;
using MissionRestoreData = scene::MissionArgs::Restore;

enum class MissionStatus {
  Init,  // a guild mission that no member has accepted
  Progress,
  Done,  // the reward can be received
  Received,
};

inline bool IsGuildMission(MissionType type) {
  return type == MissionType::GuildPersonal || type == MissionType::GuildShared;
}

inline bool IsSeasonMission(MissionType type) {
  return type == MissionType::SeasonDaily || type == MissionType::SeasonWeekly;
}

}  // namespace goals
