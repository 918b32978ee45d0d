/*
 * Lets the player set a count on a slider, redraws the preview for it, and on confirmation sends
 * the request and plays the gauge and the result. The level and the holdings are read from the
 * stored data whenever they are needed, so after a request the same calls describe the new state.
 * Setup must store the id before anything else, since Elixir() looks the model up by it. Make ends
 * by choosing a new largest count, which readies the dialog for another round.
 */
#include "features/character/growth/elixir/character_elixir_make_dialog_view.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/character/growth/elixir/elixir_result_view.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "net/api/job_api.h"
#include "ui/messages/shown_view.h"
#include "ui/sounds/in_build_se.h"

namespace character {

void CharacterElixirMakeDialogView::Open(uint32_t elixirId) {
  ui::OpenClosable<CharacterElixirMakeDialogView>([elixirId](auto& view) { view.Setup(elixirId); }).Forget();
}

void CharacterElixirMakeDialogView::Setup(uint32_t id) {
  elixirId = id;
  decisionButton->SetLabel(app::Term("Elixir/Make"));
  SelectLargestCount();
  subscriptions << makeCountAdjuster->ObserveValue().Subscribe([this](const auto&) { ShowPreview(); });
  subscriptions << cancelButton->ObserveClick().Subscribe([this](auto) { SendResult(); });
  RunOn(decisionButton->OnActiveButtonObservable(), [this] { return Make(); });
}

// Builds the model anew on each call, which is why Make keeps one from before the request to
// compare with.
CharacterElixirModel CharacterElixirMakeDialogView::Elixir() const {
  return CharacterElixirModel::ForPlayer(app::StoredContext::Instance(), elixirId);
}

// When nothing can be made the count stays at 1, to show what is lacking.
void CharacterElixirMakeDialogView::SelectLargestCount() {
  const CharacterElixirModel elixir = Elixir();
  // The lower limit is 0 only when no level is left in the rank. With 5 left and materials for
  // none, both limits are 1; with 0 left and nothing makeable, both are 0.
  const uint32_t least = std::min(elixir.CountToRankUp(), 1u);
  const uint32_t most =
      std::max(least, elixir.CalcMakeableMaxCountWithInRank(Holdings::Of(app::StoredContext::Instance())));
  makeCountAdjuster->SetLimit(static_cast<float>(least), static_cast<float>(most));
  makeCountAdjuster->SetValue(static_cast<float>(most));
  // Drawn directly, because on the first call from Setup the slider is not observed yet.
  ShowPreview();
}

void CharacterElixirMakeDialogView::ShowPreview() {
  const CharacterElixirModel elixir = Elixir();
  const Holdings holdings = Holdings::Of(app::StoredContext::Instance());
  const uint32_t count = MakeCount();
  levelView->Show(elixir);
  // Must follow Show, which sets the gauge to the present level. At level 12 with a count of 3 it
  // then reads 15.
  levelView->SetNowLevel(static_cast<float>(elixir.NowLevel() + count));
  gains->Show(GainRows(elixir.CreateParameters(), elixir.CreateParameters(count)));
  materials->Show(elixir.Materials(count), holdings);
  decisionButton->SetDodoCost(elixir.Dodo() * count, /*invalidZero=*/true);
  // The slider can stand at 1 with nothing makeable, so the count is held against the real maximum
  // again here.
  decisionButton->SetReady(count >= 1 && count <= elixir.CalcMakeableMaxCountWithInRank(holdings));
}

// Runs in a fixed order: question, input lock, request, gauge, result, new preview, tap. The count
// is read once at the start, so the request and the gauge use the same number. After the gauge and
// after the result's entrance the dialog may be gone, hence the checks before its members are used
// again.
engine::Task<> CharacterElixirMakeDialogView::Make() {
  const CharacterElixirModel before = Elixir();
  const uint32_t count = MakeCount();
  const auto question = decisionButton->Confirmation(app::Term("Elixir/MakeConfirm", before.ElixirName()));
  if (!co_await ui::AskForPrice(question)) co_return;

  // An optional, so that the lock can be dropped early; on an early return or an exception it goes
  // with the scope.
  std::optional lock(app::LockInput(app::InteractableMask::Dialog));
  // Has to be read before the request, as the result sets it against the total afterwards.
  const uint32_t powerBefore = TotalFightingPower();
  co_await net::ElixirApi::ManufactureAsync(elixirId, static_cast<int32_t>(count));
  co_await PlayGauge(before.NowLevel(), before.NowLevel() + count);
  if (IsDestroyed()) co_return;

  const ui::ShownView<ElixirResultView> result(scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog));
  co_await result->Play(before, Elixir(), {powerBefore, TotalFightingPower()});
  if (IsDestroyed()) co_return;
  SelectLargestCount();
  // Released before the last wait, which needs the player's tap. The preview behind the result is
  // already up to date by then.
  lock.reset();
  co_await result->WaitForTap();
}

engine::Task<> CharacterElixirMakeDialogView::PlayGauge(uint32_t from, uint32_t to) {
  ui::Play(ui::InBuildSe::GaugeFill);
  uint32_t reached = from;
  auto rise = engine::Tween::FromTo(static_cast<float>(from), static_cast<float>(to), gaugeDuration, [&](float level) {
    // Sounds when the whole level has grown since the last step: from 3 to 5, the steps 3.4, 4.1,
    // 4.8 and 5.0 sound at 4.1 and 5.0. A step that crosses two levels at once sounds once.
    if (std::exchange(reached, static_cast<uint32_t>(level)) < static_cast<uint32_t>(level))
      ui::Play(ui::InBuildSe::GaugeFull);
    levelView->SetNowLevel(level);
  });
  // The tween's callback refers to locals of this coroutine, so the guard ties the tween to their
  // lifetime.
  const rx::Guard rising(rise.SetEase(engine::Ease::Linear).SetTarget(*this).Play().Owned());
  co_await rise;
  co_await engine::Seconds(transitionDuration);
}

}  // namespace character
