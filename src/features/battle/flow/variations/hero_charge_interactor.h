// Buys a right to the rewards of a hero battle.

#pragma once

#include "engine/task/task.h"
#include "features/battle/flow/rules/hero_charge_model.h"

namespace battle {

class InputInteractable;

class IHeroChargePresenter {
 public:
  virtual ~IHeroChargePresenter() = default;

  virtual rx::Observable<rx::Unit> ObserveChargeClicked() = 0;
};

class HeroChargeInteractor {
 public:
  HeroChargeInteractor(const InputInteractable& inputInteractable, HeroChargeModel& model,
                       IHeroChargePresenter& presenter);

  // Closes the confirmation. After a request was sent, the button stays disabled until the answer arrives.
  void Exit();

 private:
  void Confirm();
  engine::Task<> Charge();
  void Execute();
  void Unblock();

  const InputInteractable& inputInteractable;
  HeroChargeModel& model;
  bool isApiRunning = false;
  rx::CompositeDisposable confirmation;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
