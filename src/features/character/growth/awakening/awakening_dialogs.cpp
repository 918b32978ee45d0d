/*
 * Fills the dialogs that explain an awakening. The pager receives its list of steps once and
 * redraws a single step on each turn, comparing it with its predecessor through the list item
 * view. The reset dialog is awaited by its caller and answers true for a tap on the price and
 * false for closing.
 */
#include "features/character/growth/awakening/awakening_dialogs.h"

#include "app/stored_data/owned_quantity.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "features/character/growth/material_slots_view.h"
#include "features/character/skills/rules/passive_skill_description.h"
#include "features/character/stats/rules/calculator.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "puser/equipment.pb.h"
#include "ui/dialogs/open_closable.h"

namespace character {
namespace {

// Kinds that the step's parameters don't contain are left out instead of being listed as 0, so the
// lists of two steps can differ in length.
StatGains BasicStats(const pmaster::EquipmentAwakening& step) {
  const ParameterSet stats = ParameterFactory::CreateBaseParameterByEquipment(step);
  StatGains basics;
  for (const Parameter kind : DisplayParameter::Basics()) {
    if (stats.Contains(kind)) basics.emplace_back(kind, stats.Get(kind));
  }
  return basics;
}

}  // namespace

void AwakeningEffectListItemView::Show(const pmaster::EquipmentAwakening& before,
                                       const pmaster::EquipmentAwakening& step, const std::string& skillTitle) {
  gains->Show(GainRows(BasicStats(before), BasicStats(step)));
  const uint32_t ids[] = {step.passive_skill_id_1(), step.passive_skill_id_2(), step.passive_skill_id_3(),
                          step.passive_skill_id_4(), step.passive_skill_id_5()};
  // Numbers the skills in the order in which they are created, starting again for each step: two
  // skills are titled with 1 and 2.
  int number = 0;
  supportSkills->ForEach(EquipmentPassiveSkill::CreateAwakeningPassiveSkill(ids), [&](auto& row, const auto* skill) {
    ++number;
    row.SetDescription(engine::Format("{0} {1}", skillTitle, number), PassiveSkillDescription::CreateOrEmpty(*skill));
    row.SetLock({});
  });
  // Paging reuses this view, so each step sets the scroll position anew instead of keeping that of
  // the last one.
  scrollRect->SetVerticalPosition(1);
}

// The awakening level serves as the index of the first page, because a piece at level 2 has steps
// 0 and 1 behind it and index 2 is its next.
void AwakeningEffectListView::Open(const puser::Equipment& piece) {
  const auto rows = AwakeningSteps(piece);
  // ShowStep subtracts 1 from the number of steps, which would wrap around for an empty list.
  if (rows.empty()) return;
  ui::OpenClosable<AwakeningEffectListView>([rows, level = piece.awakening()](auto& view) {
    view.Setup(rows, level);
  }).Forget();
}

void AwakeningEffectListView::Setup(master::List<pmaster::EquipmentAwakening> rows, size_t first) {
  steps = std::move(rows);
  ShowStep(first);
  subscriptions << leftButton->ObserveClick().Subscribe([this](auto) { ShowStep(indexLevel - 1); });
  subscriptions << rightButton->ObserveClick().Subscribe([this](auto) { ShowStep(indexLevel + 1); });
}

void AwakeningEffectListView::ShowStep(size_t index) {
  // Keeps the index inside the list: a piece at level 5 of 5 asks for index 5 and gets 4, the last
  // step.
  indexLevel = std::min(index, steps.size() - 1);
  const pmaster::EquipmentAwakening& step = *steps[indexLevel];
  // Hiding the button at either end also keeps its handler from asking for a step beyond the list.
  leftButton->Object().SetActive(indexLevel > 0);
  rightButton->Object().SetActive(indexLevel + 1 < steps.size());
  textAwakeningLevel->SetText(app::Term("Awakening/LabelAwakeningLv", step.lv()));
  powerText->SetText(
      app::ToCommaString(Calculator::CalcPowerByParameter(ParameterFactory::CreateBaseParameterByEquipment(step))));
  // The first step has no predecessor and is compared with an empty message, so its stats count in
  // full as gains.
  effectListItemView->Show(indexLevel == 0 ? pmaster::EquipmentAwakening::default_instance() : *steps[indexLevel - 1],
                           step, app::Term("Awakening/LabelEffect"));
}

engine::Task<bool> AwakeningResetConfirmDialogView::Ask(AwakeningReset reset) {
  return ui::AskClosable<AwakeningResetConfirmDialogView>([reset](auto& view) { view.Setup(reset); });
}

void AwakeningResetConfirmDialogView::Setup(const AwakeningReset& reset) {
  returned->ForEach(reset.returned, [this](common::ItemIconView& icon, const MaterialCost& item) {
    icon.SetItem(*master::Find<pmaster::Item>(item.itemId), item.count);
    // The handler runs long after this loop, so it holds its own copy of the item.
    subscriptions << icon.ObserveClicked().Subscribe(
        [&icon, item](auto) { OpenItemDetails(icon.Object(), item.itemId, 0); });
  });
  // A missing orb entry counts as 0, so a reset that costs 0 can still be confirmed.
  const bool canPay =
      app::GetQuantity(app::StoredContext::Instance(), proto::PaymentType::BlueOrb).value_or(0) >= reset.blueOrbs;
  currencyButton->SetCurrencyType(proto::PaymentType::BlueOrb);
  currencyButton->SetPrice(reset.blueOrbs);
  currencyButton->SetInteractable(canPay);
  if (!canPay) currencyButton->SetTextColor(engine::ThemeColor("bad"));
  subscriptions << currencyButton->ObserveClick().Subscribe([this](auto) { SendResult(true); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
}

}  // namespace character
