/*
 * Shows all elixirs as tabs with the details of the selected one, and redraws the whole scene from
 * the stored data whenever that data or the selection changes. StartAsync selects the first
 * elixir, draws once and then subscribes. The make dialog reports nothing back: what it changes
 * arrives through the stored data's delta, which leads to Refresh. Refresh rebuilds the tabs and
 * calls ShowSelected for the one whose id matches.
 */
#include "features/character/growth/elixir/character_elixir_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "features/character/growth/elixir/character_elixir_make_dialog_view.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "pmaster/item.pb.h"
#include "scene/navigation/scene.h"
#include "scene/tutorials/tutorial_context.h"

namespace character {
namespace {

// Adds up the present gains of all elixirs by kind, so two that give 400 and 160 HP show as 560.
// The sum is captured by copy, since the dialog may be filled after this function has returned.
void OpenElixirPowerDetails() {
  ParameterSet total;
  for (const auto& elixir : CharacterElixirModel::All(app::StoredContext::Instance())) {
    for (const auto& [kind, gain] : elixir.CreateParameters()) total[kind] += gain;
  }
  ui::OpenClosable<common::CombatPowerDetailDialogView>([total](auto& view) { view.Setup(total); }).Forget();
}

// Below the rank's last level it tells how many levels are left. At that level it names the total
// job level that unlocks the next rank, or reports completion when there is no next rank.
std::string RankOutlook(const CharacterElixirModel& elixir) {
  if (!elixir.IsMax()) return app::Term("Elixir/CountToRankUp", elixir.CountToRankUp());
  if (const auto next = elixir.NextRank()) return app::Term("Elixir/NextRankLocked", next->unlock_total_job_lv());
  return app::Term("Elixir/Complete");
}

}  // namespace

engine::Task<> CharacterElixirRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto& stored = app::StoredContext::Instance();
  const auto elixirs = CharacterElixirModel::All(stored);
  // Checked before front(), which needs at least one element. This function is no coroutine, so
  // the exception leaves the call itself and not the returned task.
  if (elixirs.empty()) throw engine::InvalidOperation("The master data has no elixirs.");
  selectedId = elixirs.front().ElixirId();

  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Elixir/Elixir"),
                                        .type = common::ContentType::TechnicalTraining,
                                        .help = proto::FunctionalTutorialID::Elixir});
  Refresh();
  // Also covers the levels made in the dialog, so the tabs, badges and power follow without a call
  // from there.
  subscriptions << stored.ObserveStoredDataDelta().Subscribe([this](const auto&) {
    if (!IsDestroyed()) Refresh();
  });
  // The id is read at the click, so the dialog opens for the tab selected at that time.
  subscriptions << makeButton->ObserveClick().Subscribe(
      [this](auto) { CharacterElixirMakeDialogView::Open(selectedId); });
  subscriptions << combatPowerDetailButton->ObserveClick().Subscribe([](auto) { OpenElixirPowerDetails(); });

  // Stops a voice that is still speaking before this scene's own line starts.
  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::Play("V900_0015");
  // Handed to the scene and not awaited, so the start is finished while the tutorial may still
  // run.
  scene.Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::Elixir));
  return engine::Finished();
}

void CharacterElixirRootBehaviour::Refresh() {
  const auto& stored = app::StoredContext::Instance();
  const Holdings holdings = Holdings::Of(stored);
  // Each Refresh subscribes to the tabs again. Without this, a tab that is used again would keep
  // its old handlers, and one tap would select several ids in turn.
  tabClicks.Clear();
  tabs->ForEach(CharacterElixirModel::All(stored),
                [&](ElixirLeftTagButtonView& tab, const CharacterElixirModel& elixir) {
                  const uint32_t id = elixir.ElixirId();
                  // The badge marks an elixir of which at least one level can be made with the
                  // present holdings.
                  tab.Show(elixir, id == selectedId, elixir.CalcMakeableMaxCountWithInRank(holdings) > 0);
                  // Drawn inside the loop to reuse the model at hand. If no id matched, the
                  // details would keep their former content.
                  if (id == selectedId) ShowSelected(elixir, holdings);
                  tabClicks << tab.ObserveClicked().Subscribe([this, id](auto) {
                    // Must be set before Refresh, which reads it to place the frame and choose the
                    // details.
                    selectedId = id;
                    Refresh();
                  });
                });
  totalCombatPowerText->SetText(app::ToCommaString(ParameterFactory::CreateByElixir(stored).Power()));
}

void CharacterElixirRootBehaviour::ShowSelected(const CharacterElixirModel& elixir, const Holdings& holdings) {
  // At the rank's last level the costs are asked for 0 levels, and a slot shows a count of 0 as
  // "-".
  const MaterialCosts costs = elixir.Materials(elixir.IsMax() ? 0 : 1);
  ShowElixirIcon(*mainImage, elixir.ElixirId());
  levelView->Show(elixir);
  countToRankUpText->SetText(RankOutlook(elixir));
  gains->Show(GainRows(elixir.CreateParameters()));
  materials->Show(costs, holdings);
  makeButton->SetInteractable(holdings.Covers(costs));  // the dialog checks the coins
}

}  // namespace character
