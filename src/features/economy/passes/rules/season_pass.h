// The season pass: experience from season missions raises its level, and each level has a reward, and another one for
// the premium pass. The server grants them.

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/values/time_span.h"
#include "features/common/rewards/rules/bonus.h"
#include "master/master_data.h"
#include "puser/player.pb.h"

namespace pmaster {
class SeasonPass;
class SeasonPassLevel;
}  // namespace pmaster

namespace economy {

struct SeasonPassUtil {
  // The running season, or else the one that ended last; null without any.
  static master::RowPtr<pmaster::SeasonPass> FindSeason();
  // The player's record; an empty one before their first visit.
  static puser::SeasonPass GetUserSeasonPass(uint32_t seasonPassId);
  // "3 d left", from the largest unit that isn't zero.
  static std::string RemainingText(engine::TimeSpan remaining);
};

struct SeasonStep {
  uint32_t Level() const;
  uint32_t Price() const;

  const pmaster::SeasonPassLevel* row;
  std::optional<common::Bonus> normalReward, premiumReward;
};

// The price and the rewards of the levels above `level`.
struct SeasonLevelOffer {
  uint32_t price = 0;
  common::Bonuses rewards;
};

// The levels of a season in ascending order. Level 0 is where the player starts.
class SeasonSteps {
 public:
  explicit SeasonSteps(uint32_t seasonPassId);

  const std::vector<SeasonStep>& All() const { return steps; }
  std::vector<SeasonStep> Visible() const;  // without level 0
  uint32_t MaxLevel() const { return steps.empty() ? 0 : steps.back().Level(); }
  uint32_t LevelAt(uint32_t totalExp) const;
  // The total experience at which a level begins; for levels past the last, that of the last.
  uint32_t ExpOf(uint32_t level) const;

  SeasonLevelOffer OfferLevels(uint32_t level, uint32_t count, bool hasPremium) const;
  // The rewards that the premium pass grants at once.
  common::Bonuses PremiumRewardsUpTo(uint32_t level) const;

 private:
  std::vector<SeasonStep> steps;
};

}  // namespace economy
