/*
 * Draws the preview, the bulk question and the result of a rarity-up. RuneChangeRows() compares
 * two states of a rune's user data, and the result view builds its rows with it. In the bulk
 * dialog the slider drives everything: its observer updates consumption, cost and readiness, and
 * SendResult() closes the dialog with the count or with nothing.
 */
#include "features/items/runes/rarity_up/rune_rarity_up_views.h"

#include "engine/ui/theme.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/synthesis/rarity_change_presenter.h"
#include "master/master_cache.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

using app::Term;

StatusRows RuneChangeRows(const puser::Rune& before, const puser::Rune& after) {
  const auto rarityOf = [](const puser::Rune& rune) { return master::MasterCache::GetRune(rune.rune_id())->rarity(); };
  const auto from = character::ParameterFactory::CreateByRune(before);
  const auto to = character::ParameterFactory::CreateByRune(after);
  // Added first and without a test for change, because Play() reads rows.front() as the rarity.
  StatusRows rows{RarityRow(rarityOf(before), rarityOf(after))};
  // Walks the stats of the new state, so a stat that only the old one has gets no row.
  for (const auto& [kind, value] : to.Parameter()) {
    const StatusChange change{Localize(kind), from.Parameter().Get(kind), value, IsDisplayAtPercentNumber(kind), kind};
    if (change.IsChanged()) rows.push_back(StatusRow::Of(change));
  }
  return rows;
}

void BlacksmithRuneRarityUpView::ShowCount(uint32_t chosen, uint32_t required) {
  quantityText->SetText(engine::Format("{0} / {1}", chosen, required));
  // The count must match exactly, the same condition under which the presenter makes the decision
  // button ready.
  quantityText->SetColor(engine::ThemeColor(chosen == required ? "good" : "heading"));
}

void RuneBulkRarityUpSelectDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << decisionButton->OnActiveButtonObservable().Subscribe([this](auto) { SendResult(Count()); });
}

void RuneBulkRarityUpSelectDialogView::Setup(const pmaster::Rune& rune, const BulkRarityUpModel& model,
                                             uint32_t costUnit) {
  runeIconView->SetIconData(common::RuneIconData::From(rune));
  titleText->SetText(Term("Dialog/MessageItemQuantitySelectTitle", RuneExtensions::GetName(rune)));
  decisionButton->SetLabel(Term("Blacksmith/RuneRarityUpButtonLabel"));
  decisionButton->SetBoostSource(proto::BoostSourceMain::RuneRarityUpCost);
  // Zero is a possible position, and the observer below makes the button unready there. The slider
  // starts at the most that the owned copies allow.
  slider->SetLimit(0, static_cast<float>(model.MaxCount()));
  slider->SetValue(static_cast<float>(model.MaxCount()));
  // The numbers are captured instead of the model, which is only a reference and may be gone when
  // the slider moves.
  subscriptions << slider->ObserveValue().Subscribe(
      [this, costUnit, unit = model.BulkRequiredCount(), owned = model.UsableCount()](const auto&) {
        // With 2 materials per base the unit is 3, so a count of 3 out of 10 usable runes shows
        // 9/10. The bases are part of this number.
        consumeCountText->SetText(engine::Format("{0}/{1}", unit * Count(), owned));
        decisionButton->SetDodoCost(costUnit * Count(), true);
        decisionButton->SetReady(Count() > 0);
      });
}

engine::Task<> BlacksmithRuneRarityUpResultView::Play(const puser::Rune& before, const LightweightRune& after,
                                                      PowerChange power, uint32_t bulkCount) {
  const StatusRows rows = RuneChangeRows(before, after.User());
  const std::string name = RuneExtensions::GetName(after.Master());
  runeIcon->SetRune(after);
  // A single rarity-up shows the bare name; a bulk adds the reached rarity, taken from the first
  // row, and the count.
  nameText->SetText(bulkCount == 0
                        ? name
                        : Term("Blacksmith/RuneRarityUpBulkResult", name, rows.front().after, bulkCount).ToString());
  statusGroup->Show(rows);
  ActivateIfPowerChanged(power);
  return Appear(Term("Blacksmith/RuneRarityUpResult"), true, nullptr);
}

}  // namespace items
