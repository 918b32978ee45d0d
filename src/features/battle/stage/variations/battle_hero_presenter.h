// Shows the HeroChargeModel in the panel of a hero battle.

#pragma once

#include "engine/scene/weak.h"
#include "features/battle/flow/variations/hero_charge_interactor.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleHeroUIView;

class BattleHeroPresenter final : public BattleVariationUI, public IHeroChargePresenter {
 public:
  BattleHeroPresenter(BattleHeroUIView& view, const HeroChargeModel& model);

  rx::Observable<rx::Unit> ObserveChargeClicked() override;

 private:
  void Refresh();

  engine::Weak<BattleHeroUIView> view;
  // Held by reference, so the model has to outlive this presenter.
  const HeroChargeModel& model;
  // Declared last and therefore destroyed first, which ends the callbacks that capture this before
  // the other members go away.
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
