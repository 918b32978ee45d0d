#include "features/items/enhancement/enhance/enhance_presenter.h"

#include "app/text/number_text.h"
#include "engine/values/decimal.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/home/review/rules/app_review.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/limit_enhance_confirm_dialog.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/enhancement/enhance/enhancement_preview.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "net/api/equipment_api.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "proto/equipment.pb.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace items {
namespace {

using app::Term;
using ui::TutorialEvCode;

engine::Task<> WaitUntilClosed(BlacksmithResultView& result, RequestLocks& locks) {
  const rx::Guard target(
      ui::TutorialEventMaker::BindToButton(result.CloseButton(), TutorialEvCode::Blacksmith_EnhanceResultButton));
  locks.ReleaseInput();
  const auto closed = result.WaitForTap();
  ui::TutorialEventSystem::Notify(TutorialEvCode::Blacksmith_NotifyEnhanceEffectCompleted);
  co_await closed;
}

}  // namespace

EnhancePresenter::EnhancePresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithEnhancedView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::Enhancement, Term("Blacksmith/EnhancedHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/ProficiencyLevelUpButtonLabel"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentEnhancementCost);
  subscriptions << ui::TutorialEventMaker::BindToButton(view.Decision(),
                                                        TutorialEvCode::Blacksmith_EnhanceConfirmButton);
  for (const auto slot : kEnhancementSlots) {
    subscriptions << view.Slot(slot).OnClickObservable().Subscribe(
        [this, slot](auto) { MaterialsChanged(materials.Toggle(slot)); });
  }
}

// ---- the choice

void EnhancePresenter::PickBase(const LightweightEquipment& piece) {
  materials = {};
  SingleBasePresenter::PickBase(piece);
}

void EnhancePresenter::SetupMaterialItem(Record base) {
  materials.Load(*base);
  list.Open({.tabs = kEnhanceTabs,
             .baseId = base->id(),
             .selectable = Filter<LightweightEquipment>::Deny(),
             .listed = Filter<LightweightEquipment>::Deny(),
             .items = [base](const MasterItem& item) { return EnhancementSlotOf(item.row, *base).has_value(); }},
            {.onItemClicked = [this](const MasterItem& item) { MaterialsChanged(materials.ItemSelect(item.row)); },
             .onChangeCategory =
                 [this](InventoryCategory tab) {
                   if (tab == InventoryCategory::Inheritance) root.Switch(SubTitleType::Inheritance);
                 }},
            Term("Blacksmith/InformationMaterial"));
  choice.SetInventoryCategory(InventoryCategory::ReinforcedMaterial);
}

void EnhancePresenter::MaterialsChanged(bool isChosen) {
  PlaySelection(isChosen);
  if (const auto base = Base()) ShowPreview(*base);
}

// ---- the preview

EnhancementChance EnhancePresenter::Chance(const puser::Equipment& base) const {
  return {base, materials[EnhancementSlot::Boost].isChosen};
}

void EnhancePresenter::ShowPreview(const puser::Equipment& base) {
  materials.Load(base);
  choice.ItemSelection().Assign(materials.AllItems());
  view.ShowTry(materials, Chance(base));

  StatusRows rows = EnhancementRows(base, base.enhancement() + 1);
  if (materials[EnhancementSlot::Blessing].isChosen) {
    rows.front().after = Term("Blacksmith/EnhancementRange", base.enhancement() + 1, BestBlessedEnhancement(base));
    rows.back().after = Term("Blacksmith/AtLeast", rows.back().after);
  }
  view.ShowStatus(rows);

  const auto rank = EnhancementRankOf(base);
  view.Decision().SetDodoCost(rank ? rank->enhancement_cost() : 0);
  view.Decision().SetReady(materials.IsReady());
  if (!materials.CheckValidEnhance()) return ShowHelp({}, {Term("Blacksmith/EnhancedHelpLackOfMaterials")});
  if (!materials.IsReady()) return ShowHelp(Term("Blacksmith/EnhancedHelpSelected"));
  ShowHelp(Chance(base).TotalPercent() < 100 ? Term("Blacksmith/EnhancedHelpReady").ToString() : "");
}

// ---- the request and its result

engine::Task<> EnhancePresenter::Decide() {
  const Record before = Base();
  const auto items = materials.GetMaterialItems();
  const auto boosts = materials.GetBoostMaterialItems();
  const EnhancementChance chance = Chance(*before);

  auto question = view.Decision().Confirmation(Term("Blacksmith/DialogConfirmEnhanced", EquipmentName(*before)));
  question.showed = [] { ui::TutorialEventSystem::Notify(TutorialEvCode::Blacksmith_NotifyEnhanceConfirmDialogShow); };
  question.setup = [](ui::ConfirmCurrencyDialogView& dialog) {
    return dialog.SetPositiveTutorialEvent(TutorialEvCode::Blacksmith_EnhanceConfirmDialogOkButton);
  };
  const auto repeat = co_await OpenLimitEnhanceConfirmDialog(question, chance.TotalPercent(), chance.pityRate);
  if (!repeat) co_return;

  RequestLocks locks(choice);
  Outcome outcome{.before = before,
                  .after = {},
                  .powerBefore = character::TotalFightingPower(),
                  .countsUp = materials[EnhancementSlot::Blessing].isChosen};
  const auto reply =
      co_await net::EquipmentApi::Enhance(before->id(), items, boosts, repeat->untilSuccess, repeat->untilDefinite);
  outcome.after = FindUserEquipment(before->id());
  const uint32_t successes = outcome.after->enhancement() != before->enhancement() ? 1 : 0;
  if (repeat->Repeats()) outcome.failedCount = std::max(reply->try_count(), successes) - successes;
  for (const auto* payment : {&items, &boosts}) {
    for (const auto& [id, quantity] : *payment) {
      if (outcome.failedCount > 0)
        outcome.consumeItems.push_back({master::Find<pmaster::Item>(id), quantity * outcome.failedCount});
    }
  }
  co_await ShowOutcome(std::move(outcome), locks);
}

engine::Task<> EnhancePresenter::ShowOutcome(Outcome outcome, RequestLocks& locks) {
  const puser::Equipment &before = *outcome.before, &after = *outcome.after;
  home::AppReview::CheckWeaponLevel(before.enhancement(), after.enhancement());
  SelectMaterials();

  FailureResult failures{.caption = Term("Blacksmith/EnhancedTries"),
                         .failedCount = outcome.failedCount,
                         .consumeItems = outcome.consumeItems};
  if (after.enhancement() != before.enhancement()) {
    std::vector numbers{EnhancementText(before.enhancement())};
    for (uint32_t step = before.enhancement() + 1; outcome.countsUp && step < after.enhancement(); ++step)
      numbers.push_back(EnhancementText(step));
    numbers.push_back(EnhancementText(after.enhancement()));
    const auto result = OpenResult<EquipmentResultView>();
    co_await result->Play({Term("Blacksmith/EnhancedSuccess"),
                           before,
                           after,
                           numbers,
                           {outcome.powerBefore, character::TotalFightingPower()},
                           {EnhancedPowerRow(before, after)}});
    co_await WaitUntilClosed(*result, locks);
    if (outcome.failedCount == 0) co_return;
  } else {
    const auto gained =
        engine::Decimal(after.enhancement_correction_rate()) - engine::Decimal(before.enhancement_correction_rate());
    failures.caption = Term("Blacksmith/EnhancedFailure");
    failures.speaker = &MasterOf(before);
    if (gained > 0) failures.message = Term("Blacksmith/Enhancement_FailureBonus", (gained * 100).ToString("0.##"));
    failures.bonus = after.enhancement_correction_rate();
    failures.pityRate = EnhancementChance(after, false).pityRate;
  }
  const auto page = OpenResult<LimitEnhanceFailedCountView>();
  co_await page->Play(failures);
  co_await WaitUntilClosed(*page, locks);
}

}  // namespace items
