// Shows the raid's boss in the lobby: its health, the time left, the players who have joined, and the progress in a
// guild's dungeon.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "features/battle/hud/gauges/status_gauge_view.h"
#include "features/common/icons/race_mark_view.h"
#include "features/guild/dungeon/dungeon_guild_progress_view.h"
#include "features/social/lobby/raids/raid_stats.h"

namespace social {

class LobbyRaidBossInfoView : public engine::Component {
 public:
  void SetBoss(const RaidBoss& boss);
  void UpdateHp(int32_t current, int32_t max);
  // Each of these three functions hides its line if there is no value.
  void SetRemainTime(const std::string& label, const std::string& time);
  void SetJoinNumber(std::optional<uint32_t> count);
  void SetProgress(std::span<const guild::DungeonGuildBossStatus> bosses);

 private:
  engine::Ref<common::RaceMarkView> raceIcon{this, "raceIcon"};
  engine::Ref<engine::Text> raidBossName{this, "raidBossName"};
  engine::Ref<battle::StatusGaugeView> raidInfoHp{this, "raidInfoHp"};
  engine::Ref<engine::Text> hpText{this, "hpText"};
  engine::Ref<engine::SceneObject> timeLimit{this, "timeLimit"}, joinMember{this, "joinMember"},
      guildDungeonProgress{this, "guildDungeonProgress"};
  engine::Ref<engine::Text> timeText{this, "timeText"}, remainTimeText{this, "remainTimeText"},
      joinNumber{this, "joinNumber"};
  engine::RefList<guild::DungeonGuildBossIconView> bossIcons{this, "bossIcons", 3};  // small, medium and large boss
};

}  // namespace social
