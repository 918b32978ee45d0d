// The board game: a ring of squares with rewards, and additional rewards for laps.

#pragma once

#include "features/goals/events/rules/event_system.h"
#include "features/goals/events/rules/roll_rules.h"
#include "master/master_data.h"

namespace pmaster {
class EventSugorokuReward;
}  // namespace pmaster

namespace goals {

class SugorokuEventSystem : public IEventSystem {
 public:
  SugorokuEventSystem(const pmaster::Event& event, const pmaster::EventSugoroku& row);

  const RollRules& Rules() const { return rules; }
  const RollProgress& PlayProgress() const { return progress.Value(); }
  rx::Observable<RollProgress> ObservePlayProgress() const { return progress; }

  // Includes the start, which is square 0 and has no reward.
  uint32_t SquareCount() const { return static_cast<uint32_t>(squareRewards.size()) + 1; }
  // Null for the start.
  master::RowPtr<pmaster::EventSugorokuReward> SquareReward(uint32_t square) const;
  uint32_t LapRewardCount() const { return static_cast<uint32_t>(lapRewards.size()); }
  // Laps start at 1. Null if the lap has no reward.
  master::RowPtr<pmaster::EventSugorokuReward> LapReward(uint32_t lap) const;

  void Update(const app::StoredContext& stored, engine::DateTime now) override;

 private:
  const RollRules rules;
  const master::List<pmaster::EventSugorokuReward> squareRewards, lapRewards;
  rx::ReactiveProperty<RollProgress> progress;
};

// Returns the number of steps between two positions; 0 if the token has moved backwards.
uint32_t StepsBetween(const RollProgress& before, const RollProgress& after, uint32_t squareCount);

}  // namespace goals
