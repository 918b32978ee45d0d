// The battle server's answers to entries, and its statistics of a raid.

#pragma once

#include <memory>

#include "engine/rx/observable.h"
#include "realtime/messages/raid_stats_response.h"
#include "scene/args/battle_args.h"

namespace battle {

using BattleArgsPtr = std::shared_ptr<scene::BattleSceneArgs>;

// The streams emit each answer as an argument for the battle scene, with the local player's actor number and team.
struct BattleEntryEvent {
  static rx::Observable<BattleArgsPtr> ObserveEntry();
  static rx::Observable<BattleArgsPtr> ObserveIntrudeEntry();
  static rx::Observable<BattleArgsPtr> ObserveResumeEntry();
  static rx::Observable<rx::Unit> ObserveBackgrondStart();
};

struct RaidStatsEvent {
  static bool PollingRaidStats(int32_t raidId, const std::string& partyId);  // returns whether the request was sent
  static rx::Observable<std::shared_ptr<const realtime::messages::RaidStatsResponse>> ObserveRaidStats();
};

}  // namespace battle
