// The result pages for each kind of content.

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

  std::vector<BattleResultPages> pages;  // a page may decide not to appear
  bool isSkippable = true;               // false: no skip button, and the auto-result option is ignored
};

}  // namespace battle
