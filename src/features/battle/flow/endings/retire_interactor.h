// Handles players who give up: the local player and others.

#pragma once

#include <vector>

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"

namespace battle {

class BattleFieldData;
class BrokerHolder;
class IBattleRepository;
class InputInteractable;

class IRetirePresenter {
 public:
  virtual ~IRetirePresenter() = default;

  virtual rx::Observable<rx::Unit> ObserveRetireSelected() = 0;  // emits after the confirmation
};

class RetireInteractor : private engine::TaskOwner {
 public:
  RetireInteractor(const InputInteractable& interactable, const std::vector<IRetirePresenter*>& presenters,
                   const BattleFieldData& field, IBattleRepository& repository, const BrokerHolder& brokerHolder);

  // Emits when the client has left the room and the party, and has updated the player's data.
  rx::Observable<rx::Unit> ObserveRetireSelf() const { return retiredSelf; }
  // Emits the deck ids of other players, including those from before the subscription.
  rx::Observable<int16_t> ObserveRetire() const { return retiredOthers; }

 private:
  engine::Task<> Retire();

  IBattleRepository& repository;
  rx::Subject<rx::Unit> retiredSelf;
  rx::Observable<int16_t> retiredOthers;
};

}  // namespace battle
