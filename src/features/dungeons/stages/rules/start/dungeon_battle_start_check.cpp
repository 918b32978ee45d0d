#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"

#include "app/text/localized_format_string.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"

namespace dungeons {

DungeonBattleStartCheck::DungeonBattleStartCheck(StartConditions given) : conditions(std::move(given)) {
  if (!conditions.areaLock) conditions.areaLock = std::make_shared<common::EmptyLock>();
  if (!conditions.stageLock) conditions.stageLock = std::make_shared<common::EmptyLock>();
}

DungeonStartCheckResult DungeonBattleStartCheck::StartCheck(Ignore ignore) const {
  if (!conditions.areaLock->IsUnlocked() || !conditions.stageLock->IsUnlocked()) return Result::LockedFailure;
  if (!ignoreActiveByParty) {
    if (!IsActiveByParty()) return Result::InPartyFailure;
    const bool isMatchingAlone = DungeonParty::IsAutoMatching() && !DungeonParty::IsInRoom();
    if (isMatchingAlone && ignore != Ignore::AutoMatchingFailure) return Result::AutoMatchingFailure;
  }
  if (!IsInSeason()) return Result::OutOfSeason;
  if (!IsPlayableTime()) return Result::NotPlayableTime;
  if (conditions.rights->CurrentCount() > 0) return Result::Success;
  return conditions.rights->CurrentPurchasableCount() > 0 ? Result::FreeChallengeRightsLackFailure
                                                          : Result::AllChallengeRightsLackFailure;
}

bool DungeonBattleStartCheck::IsActiveByParty() const {
  if (conditions.isActiveByParty) return conditions.isActiveByParty();
  const auto& lock = *conditions.stageLock;
  switch (conditions.partyType) {
    case PlayableStageType::SingleOnly:
      return DungeonParty::IsActiveBySingleDungeon(lock);
    case PlayableStageType::All:
    case PlayableStageType::MultiOnly:
      return DungeonParty::IsActiveBySingleAndMultiDungeon(lock, conditions.rights->StageId());
  }
  return false;
}

bool DungeonBattleStartCheck::IsInSeason() const {
  return !conditions.currentSeasonId || (*conditions.currentSeasonId != 0 && conditions.playableTimer.IsInTime());
}

bool DungeonBattleStartCheck::IsPlayableTime() const {
  const auto& event = conditions.eventArea;
  return conditions.limitWeekday.IsPlayableToday() && conditions.playableTimer.IsInTime() &&
         conditions.additionalPlayableTimer.IsInTime() && (!event.HasEventId() || event.IsInEventArea());
}

std::string DungeonBattleStartCheck::ConditionText(Ignore ignore) const {
  using app::Term;
  switch (StartCheck(ignore)) {
    case Result::Success:
      return Term("Dungeon/ChallengePossibleCount", conditions.rights->CurrentCount());
    case Result::LockedFailure:
      return Term("Dungeon/NotYetReleased");
    case Result::FreeChallengeRightsLackFailure:
      return Term("Dungeon/ChargePossibleCount", conditions.rights->CurrentPurchasableCount());
    case Result::AllChallengeRightsLackFailure: {
      const auto cost = conditions.rights->GetStartCost();
      return cost && !cost->IsFree() ? Term("Dungeon/ItemLack", cost->Item()->name)
                                     : Term("Dungeon/ChallengeRightsLack");
    }
    case Result::NotPlayableTime:
      return Term("Dungeon/NotPlayableTime");
    case Result::InPartyFailure:
      return Term("Dungeon/LabelPartyNow");
    case Result::AutoMatchingFailure:
      return Term("Dungeon/LabelAutoMatching");
    case Result::OutOfSeason:
      return Term("Ranking/OutOfSeason");
    case Result::CustomFailure:
      break;
  }
  return {};
}

}  // namespace dungeons
