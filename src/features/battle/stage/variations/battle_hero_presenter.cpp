/*
 * Redraws the whole hero panel from the model whenever one of the observed values changes. Nothing
 * is cached here, so the order of the notifications doesn't matter.
 */
#include "features/battle/stage/variations/battle_hero_presenter.h"

#include "features/battle/stage/variations/battle_hero_ui_view.h"

namespace battle {

BattleHeroPresenter::BattleHeroPresenter(BattleHeroUIView& view, const HeroChargeModel& model)
    : view(&view), model(model) {
  const auto refresh = [this](auto) { Refresh(); };
  subscriptions << model.ObserveCanCharge().Subscribe(refresh);
  subscriptions << model.ObserveCanPay().Subscribe(refresh);
  subscriptions << model.ObserveBlock().Subscribe(refresh);
  subscriptions << model.ObserveCount().Subscribe(refresh);
  subscriptions << model.ObserveChargedCount().Subscribe(refresh);
  subscriptions << model.ObservePrice().Subscribe(refresh);
  // Here view is the constructor's parameter, not the weak member of the same name.
  view.SetActive(true);
}

rx::Observable<rx::Unit> BattleHeroPresenter::ObserveChargeClicked() { return view->ObserveChargeClicked(); }

void BattleHeroPresenter::Refresh() {
  if (!view) return;
  const auto limit = static_cast<int32_t>(model.ChargeLimit());
  view->SetCount(model.Count());
  // The signed limit lets the difference fall below zero before it is clamped: limit 3 with 4
  // charged shows 0 remaining.
  view->SetChargeCount(std::max(limit - model.ChargedCount(), 0), model.ChargeLimit());
  view->SetPrice(model.Price(), model.CanPay());
  view->SetCanCharge(model.CanCharge() && !model.IsBlock());
}

}  // namespace battle
