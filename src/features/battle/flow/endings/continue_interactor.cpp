#include "features/battle/flow/endings/continue_interactor.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "features/battle/flow/input/battle_sounds.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "proto/stored_data.pb.h"
#include "schema/record.h"
#include "ui/confirmations/ask_for_price.h"

namespace battle {
namespace {

// Merges only the payment, because the rest of the record may be older than the client's data.
void MergePayment(const std::vector<uint8_t>& bytes) {
  if (bytes.empty()) return;
  const auto delta = schema::Decode<proto::StoredData>(std::string(bytes.begin(), bytes.end()));
  auto& stored = app::StoredContext::Instance();
  stored.MergeProperty<proto::Currency>(delta);
  stored.MergeProperty<puser::Vip>(delta);
}

}  // namespace

ContinueInteractor::ContinueInteractor(const BattleFieldData& field, uint32_t price,
                                       const InputInteractable& inputInteractable,
                                       const rx::Observable<rx::Unit>& continueClicked, IContinuePresenter& presenter)
    : field(field), inputInteractable(inputInteractable), presenter(presenter), model(field.Stage(), price) {
  subscriptions << continueClicked.Subscribe([this](rx::Unit) { OnClick(); });
  subscriptions << ObserveBattleEvent<std::vector<uint8_t>>(realtime::EvCode::BattleContinue)
                       .Subscribe([this](const auto& storedData) { OnAnswer(storedData); });
  presenter.Setup(model);
}

// After a lost connection, the answer to a request may never come.
void ContinueInteractor::SetCount(int32_t used) {
  isAwaited = false;
  model.SetCount(used);
}

// If the player can't continue and no ally is alive, the server is about to end the battle.
void ContinueInteractor::Start() {
  const bool isLost = !model.ShowContinue() && field.HasAllyTeamFallen();
  if (!isLost && field.Status() != BattleStatus::Exit) presenter.Show();
}

void ContinueInteractor::Exit() {
  presenter.Hide();
  confirmation.Clear();
  isAwaited = false;  // a request gets no answer if a teammate revives the player first
}

void ContinueInteractor::Publish(bool useFree) {
  if (!realtime::RaiseEvent::SendSelf(realtime::EvCode::BattleContinue, useFree)) {
    return engine::LogError("Failed to publish continue.");
  }
  isAwaited = true;
  PlaySound(InputSound::Continue);
}

void ContinueInteractor::OnClick() {
  if (isAwaited || !inputInteractable.IsEnabled()) return;
  if (!model.CanContinue()) throw engine::InvalidOperation("Can not continue.");
  if (model.CanUseFree()) return Publish(true);
  confirmation.Clear();
  confirmation << Pay().Owned();
  confirmation << inputInteractable.ObserveDisabled().Subscribe([this](rx::Unit) { confirmation.Clear(); });
}

engine::Task<> ContinueInteractor::Pay() {
  const auto answer =
      co_await ui::AskForPrice({.body = app::Term("Battle/ContinueConfirmation"),
                                .payment = {.currency = app::Currency::RedOrb, .price = model.ContinuePrice()}});
  if (answer) Publish(false);
}

void ContinueInteractor::OnAnswer(const std::vector<uint8_t>& storedData) {
  isAwaited = false;
  model.Consume();
  presenter.Hide();
  engine::RunContained([&] { MergePayment(storedData); });
  continued.OnNext({});
}

}  // namespace battle
