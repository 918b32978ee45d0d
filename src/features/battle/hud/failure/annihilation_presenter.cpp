/*
 * Connects the failure view with the continue and retire flows: it hands the continue data to the
 * view, reports a confirmed retirement, and picks the final screen after a defeat. The view and
 * the field are held by reference, so both must outlive the presenter.
 */
#include "features/battle/hud/failure/annihilation_presenter.h"

#include "audio/se_helper.h"
#include "features/battle/flow/endings/battle_dialog.h"
#include "features/battle/flow/rules/defeat_advice.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "master/master_util.h"
#include "proto/enum_battle.pb.h"

namespace battle {

using proto::ContentsType;

AnnihilationPresenter::AnnihilationPresenter(BattleFailureView& view, ContentsType::Enum contents,
                                             BattleFieldData& field)
    : view(view), contents(contents), field(field) {
  view.Setup();
  subscriptions << field.ObserveInBattle().Subscribe(
      [&view](bool can) { view.ContinueButtons().SetInteractable(can); });
  RunOn(view.ObserveRetireClick(), [this] { return AskRetire(); });
}

void AnnihilationPresenter::Setup(const ContinueModel& model) { view.ContinueButtons().Setup(model); }

void AnnihilationPresenter::Show() {
  view.SetAdvice(DefeatAdvice(field.EnemyTeam()));
  view.ShowContinue();
}

void AnnihilationPresenter::Hide() { view.Hide(); }

const BattleFailureView& AnnihilationPresenter::ShowFailure(bool retire) {
  const bool isRaid =
      contents == ContentsType::GuildDungeon || contents == ContentsType::HolyBeast || contents == ContentsType::Gods;
  view.SetAdvice(DefeatAdvice(field.EnemyTeam()));
  // Retiring is tested first, so a player who gives up a raid gets the retire screen without the
  // countdown to a retry.
  if (retire) {
    view.ShowRetire();
  } else if (isRaid) {
    view.ShowRetry(master::MasterUtil::GetConstantValue<int32_t>("battle_continue_time_limit", 10));
  } else {
    view.ShowLose(contents == ContentsType::Arena || contents == ContentsType::Treasure);
  }
  return view;
}

engine::Task<> AnnihilationPresenter::AskRetire() {
  audio::SeHelper::Select();
  const auto answer =
      contents == ContentsType::Fortress ? BattleDialog::ConfirmGvgRetire() : BattleDialog::ConfirmRetire(contents);
  // The click alone changes nothing: observers hear of it after a yes, while a refusal emits
  // nothing and leaves the view as it is.
  if (co_await answer) retireSelected.OnNext({});
}

}  // namespace battle
