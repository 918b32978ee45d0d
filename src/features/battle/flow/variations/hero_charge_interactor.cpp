#include "features/battle/flow/variations/hero_charge_interactor.h"

#include <algorithm>

#include "features/battle/flow/input/input_interactable.h"
#include "net/api/battle_api.h"
#include "net/errors/request_exceptions.h"
#include "pcommon/common.pb.h"
#include "ui/confirmations/ask_for_price.h"

namespace battle {
namespace {

// Returns false for a lost connection, after which the server may have accepted the payment.
bool IsDefiniteRefusal(const std::exception_ptr& problem) {
  constexpr int64_t kUnreachable = 9, kNetwork = 10;
  try {
    std::rethrow_exception(problem);
  } catch (const net::ProtoRequestException& refusal) {
    return refusal.error->level() != kUnreachable && refusal.error->level() != kNetwork;
  } catch (const std::exception&) {
    return false;
  }
}

}  // namespace

HeroChargeInteractor::HeroChargeInteractor(const InputInteractable& inputInteractable, HeroChargeModel& model,
                                           IHeroChargePresenter& presenter)
    : inputInteractable(inputInteractable), model(model) {
  subscriptions << presenter.ObserveChargeClicked().Subscribe([this](rx::Unit) { Confirm(); });
}

void HeroChargeInteractor::Exit() { confirmation.Clear(); }

void HeroChargeInteractor::Confirm() {
  if (!inputInteractable.IsEnabled()) return;
  if (!model.CanCharge()) throw engine::InvalidOperation("Can not charge.");
  if (model.IsBlock()) throw engine::InvalidOperation("blocked charge.");
  confirmation.Clear();
  confirmation << Charge().Owned();
  confirmation << inputInteractable.ObserveDisabled().Subscribe([this](rx::Unit) { Exit(); });
}

engine::Task<> HeroChargeInteractor::Charge() {
  model.OnBlock(true);
  const rx::Guard block([this] { Unblock(); });
  const int64_t left = std::max<int64_t>(0, int64_t{model.ChargeLimit()} - model.ChargedCount());
  const auto answer = co_await ui::AskForPrice({
      .body = app::Term("Dungeon/ChargeRewardAcquireRightsConfirm", model.ChargeLimit(), left),
      .payment = {.currency = app::Currency::RedOrb, .price = model.Price()},
      .positiveText = app::Term("Dungeon/Charge"),
  });
  if (answer) Execute();
}

void HeroChargeInteractor::Execute() {
  if (std::exchange(isApiRunning, true)) throw engine::InvalidOperation("Already charge api running.");
  const auto settle = [this] {
    isApiRunning = false;
    Unblock();
  };
  subscriptions << net::DungeonApi::ChargeRewardAcquireRights(model.AreaId())
                       .With(net::RequestOption::ThrowOnError)
                       .Subscribe([settle](const auto&) { settle(); },
                                  [settle](const std::exception_ptr& problem) {
                                    if (IsDefiniteRefusal(problem)) settle();
                                  });
}

void HeroChargeInteractor::Unblock() {
  if (!isApiRunning) model.OnBlock(false);
}

}  // namespace battle
