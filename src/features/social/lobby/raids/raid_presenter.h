// Shows a raid in the lobby: the boss, the damage ranking, and the button that asks others for help.

#pragma once

#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/dungeons/stages/rules/time/dungeon_timer.h"
#include "features/social/lobby/raids/lobby_raid_boss_info_view.h"

namespace social {

class RaidPresenter {
 public:
  struct Views {
    LobbyRaidBossInfoView& info;
    battle::DamageRankingView& ranking;
    engine::SceneObject& rescueRoot;
    engine::SceneObject& rescueBalloon;
  };
  explicit RaidPresenter(const Views& views) : views(views) { Hide(); }

  void Hide();
  void ShowStats();  // shows the boss with an empty ranking
  void EnableRescue(bool isEnabled) { views.rescueRoot.SetActive(isEnabled); }
  void EnableRescueBalloon(bool isEnabled) { views.rescueBalloon.SetActive(isEnabled); }

  void InitBoss(const RaidBoss& boss) { views.info.SetBoss(boss); }
  void UpdateBossHp(int32_t current, int32_t max) { views.info.UpdateHp(current, max); }
  void UpdateRanking(const std::vector<realtime::messages::RankingRow>& rows) { views.ranking.UpdateRanking(rows); }
  void SetJoinNumber(uint32_t count) { views.info.SetJoinNumber(count); }
  void SetGuildProgress(std::span<const guild::DungeonGuildBossStatus> bosses) { views.info.SetProgress(bosses); }
  // Counts down to the end of the timer's time window.
  void StartRemainTimer(const std::string& label, dungeons::DungeonTimer timer);

 private:
  Views views;
  rx::SerialDisposable remainTimer;
};

}  // namespace social
