// Giving up: the player's own retirement, and those of other players.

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

  virtual rx::Observable<rx::Unit> ObserveRetireSelected() = 0;  // after the player has confirmed it
};

class RetireInteractor : private engine::TaskOwner {
 public:
  RetireInteractor(const InputInteractable& interactable, const std::vector<IRetirePresenter*>& presenters,
                   const BattleFieldData& field, IBattleRepository& repository, const BrokerHolder& brokerHolder);

  // The room and the party are left and the player's data is up to date.
  rx::Observable<rx::Unit> ObserveRetireSelf() const { return retiredSelf; }
  rx::Observable<int16_t> ObserveRetire() const { return retiredOthers; }  // deck ids, earlier ones first

 private:
  engine::Task<> Retire();

  IBattleRepository& repository;
  rx::Subject<rx::Unit> retiredSelf;
  rx::Observable<int16_t> retiredOthers;
};

}  // namespace battle
