// Which result pages follow a battle, by the kind of its content.

#pragma once

#include <vector>

namespace battle {

struct BattleResultModel;

enum class BattleResultPages {
  CommonPage,
  ExperiencePage,
  RewardsPage,
  ClearTime,
  DamageRankPage,
  PartyMembersPage,
  ReliefPointPage,
  RankPage,
  RankRewardPage,
  ArenaResultPage,
  JobLvUpPage,
  RankUpPage,
  TowerButtonsPage,
  ContributionRankPage,
  MonsterKillPointsPage,
  RiskPage,
  TimeAttackClearTimePage,
  TimeAttackBestTimePage,
  TimeAttackBestTimeRewardsPage,
  RankEventPage,
};

struct BattleResultSequence {
  static BattleResultSequence Create(const BattleResultModel& model);

  std::vector<BattleResultPages> pages;  // each may still decline to show
  bool isSkippable = true;               // else it has no skip button and ignores the auto-result option
};

}  // namespace battle
