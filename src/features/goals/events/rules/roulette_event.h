// The roulette: rewards on a wheel, and additional rewards after certain numbers of rolls.

#pragma once

#include "features/common/rewards/rules/bonus.h"
#include "features/goals/events/rules/event_system.h"
#include "features/goals/events/rules/roll_rules.h"
#include "master/master_data.h"

namespace pmaster {
class EventRouletteReward;
}

namespace goals {

class RouletteEventSystem : public IEventSystem {
 public:
  RouletteEventSystem(const pmaster::Event& event, const pmaster::EventRoulette& row);

  const RollRules& Rules() const { return rules; }
  const RollProgress& PlayProgress() const { return progress.Value(); }
  rx::Observable<RollProgress> ObservePlayProgress() const { return progress; }

  // The rewards on the wheel. Their order is shuffled, but constant for each event.
  const common::Bonuses& Squares() const { return squares; }
  // The rewards for `seq_id` rolls, sorted by that number.
  const master::List<pmaster::EventRouletteReward>& LapRewards() const { return lapRewards; }
  // Null if the player has got all of them.
  master::RowPtr<pmaster::EventRouletteReward> NextLapReward(uint32_t totalRolls) const;

  void Update(const app::StoredContext& stored, engine::DateTime now) override;

 private:
  const RollRules rules;
  common::Bonuses squares;
  master::List<pmaster::EventRouletteReward> lapRewards;
  rx::ReactiveProperty<RollProgress> progress;
};

// Moves every square to another position.
common::Bonuses Shuffle(uint32_t eventId, common::Bonuses squares);

// Returns how many squares the wheel must turn to stop at the reward, at least 6.
uint32_t SquaresToTurn(const common::Bonuses& squares, uint32_t from, const common::Bonus& reward);

}  // namespace goals
