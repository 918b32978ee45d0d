// The roulette: a wheel of rewards, and further rewards for certain numbers of rolls.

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

  // The wheel, in an order of its own that is the same at each visit.
  const common::Bonuses& Squares() const { return squares; }
  // Each is earned by the `seq_id`-th roll. The earliest comes first.
  const master::List<pmaster::EventRouletteReward>& LapRewards() const { return lapRewards; }
  // Null when all are earned.
  master::RowPtr<pmaster::EventRouletteReward> NextLapReward(uint32_t totalRolls) const;

  void Update(const app::StoredContext& stored, engine::DateTime now) override;

 private:
  const RollRules rules;
  common::Bonuses squares;
  master::List<pmaster::EventRouletteReward> lapRewards;
  rx::ReactiveProperty<RollProgress> progress;
};

// No square keeps its place.
common::Bonuses Shuffle(uint32_t eventId, common::Bonuses squares);

// How far the wheel turns from one square to one that shows the reward: at least 6 squares.
uint32_t SquaresToTurn(const common::Bonuses& squares, uint32_t from, const common::Bonus& reward);

}  // namespace goals
