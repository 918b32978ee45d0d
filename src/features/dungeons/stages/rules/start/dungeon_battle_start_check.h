// The check before every dungeon battle: whether a stage may be started now, and if not, why. It keeps no result and
// allocates nothing, since every visible start button asks it each second.

#pragma once

#include <functional>

#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"

namespace dungeons {

enum class DungeonStartCheckResult {
  Success,
  LockedFailure,
  FreeChallengeRightsLackFailure,  // no try is left, but one can be bought
  AllChallengeRightsLackFailure,
  NotPlayableTime,
  InPartyFailure,
  AutoMatchingFailure,
  OutOfSeason,
  CustomFailure,  // a mode's own reason, with its own text
};

constexpr bool IsImpossible(DungeonStartCheckResult result) {
  using enum DungeonStartCheckResult;
  return result != Success && result != FreeChallengeRightsLackFailure;
}

constexpr bool CanAdCharge(DungeonStartCheckResult result) {
  using enum DungeonStartCheckResult;
  return result == FreeChallengeRightsLackFailure || result == AllChallengeRightsLackFailure;
}

// A stage's `party_type`.
enum class PlayableStageType : uint32_t { All, SingleOnly, MultiOnly };

// The conditions for starting a stage. A condition that is left out always holds.
struct StartConditions {
  ChallengeRightsPtr rights = DungeonChallengeRights::Endless();
  LockPtr areaLock = {}, stageLock = {};
  PlayableStageType partyType = PlayableStageType::All;
  std::function<bool()> isActiveByParty = {};  // in place of the rule of `partyType`
  DungeonTimer playableTimer = {}, additionalPlayableTimer = {};
  DungeonLimitWeekday limitWeekday = DungeonLimitWeekday::NoLimit();
  DungeonEventArea eventArea = {};
  std::optional<uint32_t> currentSeasonId = {};  // of a mode with seasons; 0 while none runs
};

class DungeonBattleStartCheck {
 public:
  using Result = DungeonStartCheckResult;
  enum class Ignore { Nothing, AutoMatchingFailure };

  explicit DungeonBattleStartCheck(StartConditions conditions);
  virtual ~DungeonBattleStartCheck() = default;

  virtual Result StartCheck(Ignore ignore) const;
  virtual std::string ConditionText(Ignore ignore) const;  // the tries left, or the reason

  Result GetStartCheckResult() const { return StartCheck(Ignore::Nothing); }
  std::string GetConditionText() const { return ConditionText(Ignore::Nothing); }
  bool IsFreePossible() const { return GetStartCheckResult() == Result::Success; }
  bool IsPurchasable() const { return GetStartCheckResult() == Result::FreeChallengeRightsLackFailure; }

  const ChallengeRightsPtr& ChallengeRights() const { return conditions.rights; }
  // For screens that check the party themselves.
  void SetIgnoreActiveByParty(bool value) { ignoreActiveByParty = value; }

 private:
  bool IsActiveByParty() const;
  bool IsInSeason() const;
  bool IsPlayableTime() const;

  StartConditions conditions;
  bool ignoreActiveByParty = false;
};

using StartCheckPtr = std::shared_ptr<DungeonBattleStartCheck>;

}  // namespace dungeons
