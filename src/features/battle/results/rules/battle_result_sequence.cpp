/*
 * Chooses which result pages follow a battle, and in which order, from the kind of contents in the
 * model. Create is the entry point; many kinds share the opening pages of UsualPagesThen and add
 * their own, while others list the whole sequence. It only picks names of pages and reads no
 * widget, so a page is still free to stay hidden.
 */
#include "features/battle/results/rules/battle_result_sequence.h"

#include "features/battle/results/rules/battle_result_model.h"

namespace battle {
namespace {

// Returns the pages that most contents begin with, followed by `own`.
BattleResultSequence UsualPagesThen(std::initializer_list<BattleResultPages> own, bool isSkippable = true) {
  using enum BattleResultPages;
  // The order in the vector is the order of the sequence. `own` can only be added at the end, so
  // contents that need a page in between must write out their list.
  std::vector pages{CommonPage, RewardsPage, ExperiencePage, JobLvUpPage, ClearTime};
  pages.insert(pages.end(), own);
  return {pages, isSkippable};
}

BattleResultSequence TimeAttackPages(const proto::BattleClear& clear) {
  using enum BattleResultPages;
  // Without an earlier record the old time is 0, so a first clear counts as a new best. A change
  // from 65000 to 61234 also does; 61234 on both sides does not. The comparison tests for a
  // difference, not for a lower time.
  const bool isNewBest = clear.before().fastest_clear_time() != clear.after().fastest_clear_time();
  // One flag picks both the rewards page and the time page, so the two agree on whether there is a
  // new record.
  return {{CommonPage, isNewBest ? TimeAttackBestTimeRewardsPage : RewardsPage, ExperiencePage, JobLvUpPage,
           isNewBest ? TimeAttackBestTimePage : TimeAttackClearTimePage, TowerButtonsPage},
          false};
}

}  // namespace

BattleResultSequence BattleResultSequence::Create(const BattleResultModel& model) {
  using enum BattleResultPages;
  using Type = proto::ContentsType;
  switch (model.battleType) {
    case Type::WeekMonster:
      return UsualPagesThen({});
    case Type::BattleField:
      return {{CommonPage, RankRewardPage, ExperiencePage, JobLvUpPage, ReliefPointPage}};
    case Type::Treasure:
      // RankPage shows the coins and the experience itself, so the separate pages for them are
      // left out.
      return {{CommonPage, RankPage}};
    case Type::Tower:
    case Type::TowerEx:
    case Type::TowerExAnother:
      // The sequence ends on the buttons, whose Setup returns `shouldProceed = false`. Skipping is
      // off for these towers.
      return UsualPagesThen({TowerButtonsPage}, false);
    case Type::Hero:
    case Type::King:
    case Type::Gods2:
      return UsualPagesThen({ContributionRankPage, ReliefPointPage});
    case Type::GuildDungeon:
      return UsualPagesThen({ReliefPointPage});
    case Type::HolyBeast:
    case Type::Gods:
      return UsualPagesThen({DamageRankPage, PartyMembersPage, ReliefPointPage});
    case Type::Arena:
      return {{CommonPage, ArenaResultPage, ExperiencePage, JobLvUpPage, RankUpPage}};
    case Type::GvE:
      return UsualPagesThen({MonsterKillPointsPage, ReliefPointPage});
    case Type::RiskDungeon:
      // RiskPage stands between the rewards and the experience, which UsualPagesThen can't
      // express.
      return {{CommonPage, RewardsPage, RiskPage, ExperiencePage, JobLvUpPage, ClearTime, PartyMembersPage,
               ReliefPointPage}};
    case Type::RiskDungeonRankingEvent:
      return {{CommonPage, RewardsPage, RiskPage, ExperiencePage, JobLvUpPage, ClearTime, RankEventPage}, false};
    case Type::TowerExTimeAttack:
      return TimeAttackPages(model.clear);
    // Includes Story, the type that the model keeps when the stage or its contents are unknown.
    default:
      return UsualPagesThen({PartyMembersPage, ReliefPointPage});
  }
}

}  // namespace battle
