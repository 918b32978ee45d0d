#include "features/battle/flow/endings/retire_interactor.h"

#include "engine/log.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/state/requests/battle_repository.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "realtime/service/multiplay_app_error.h"
#include "realtime/service/multiplay_manager.h"

namespace battle {

RetireInteractor::RetireInteractor(const InputInteractable& interactable,
                                   const std::vector<IRetirePresenter*>& presenters, const BattleFieldData& field,
                                   IBattleRepository& repository, const BrokerHolder& brokerHolder)
    : repository(repository), retiredOthers(brokerHolder.ObserveRetire()) {
  rx::Observable<rx::Unit> selected;
  for (auto* presenter : presenters) selected = selected.Merge(presenter->ObserveRetireSelected());
  const auto isAllowed = [&interactable, &field](rx::Unit) {
    return interactable.IsEnabledMenu() && field.Status() != BattleStatus::Exit;
  };
  RunOn(selected.Where(isAllowed), [this] { return Retire(); });

  subscriptions << realtime::MultiplayManager::ObserveWillApplicationError().Subscribe([this](const auto& error) {
    constexpr auto forced = static_cast<int64_t>(realtime::messages::MultiplayErrorCode::BattleForceRetire);
    if (error->proto.code() == forced) Run(BattleParty::TryLeaveAsync());
  });
}

engine::Task<> RetireInteractor::Retire() {
  const bool hasLeft = co_await repository.Retire();
  co_await DespiteRefusal(repository.PlayerSync());
  co_await BattleParty::TryLeaveAsync();
  if (hasLeft) {
    retiredSelf.OnNext({});
  } else {
    engine::LogError("Faield to give up.");
  }
}

}  // namespace battle
