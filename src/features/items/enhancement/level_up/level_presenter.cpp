#include "features/items/enhancement/level_up/level_presenter.h"

#include "audio/sound.h"
#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/enhancement/rules/exp_gauge_rise.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "net/api/equipment_api.h"
#include "pmaster/item.pb.h"
#include "ui/touch/screen_tap.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace items {

using app::Term;
using ui::TutorialEvCode;

LevelPresenter::LevelPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithLevelView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::LevelUp, Term("Blacksmith/LevelUpHelpBase")), view(view) {
  view.Decision().SetLabel(Term("Blacksmith/SubLvup"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentLvUpCost);
  subscriptions << ui::TutorialEventMaker::BindToButton(view.Decision(),
                                                        TutorialEvCode::Blacksmith_LevelUpConfirmButton);
  subscriptions << view.ObserveBatchLevelButtonClicked().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(SubTitleType::BatchLevelUp); });
}

// ---- the choice

void LevelPresenter::SetupMaterialItem(Record base) {
  const auto isMaterial = [this, id = base->id(), category = GroupCategory(*base)](const LightweightEquipment& piece) {
    return piece.Id() != id && piece.Category() == category && choice.CanConsumable(piece);
  };
  const LevelUpMaterialSelection suitable(*base);
  list.Open(
      {.tabs = {InventoryCategory::ReinforcedMaterial},
       .baseId = base->id(),
       .selectable = isMaterial,
       .listed = isMaterial,
       .items = [suitable](const MasterItem& item) { return std::ranges::count(suitable.Materials(), &item.row) > 0; },
       .selectMax = LevelUpMaterialLimit()},
      {.onIconClicked = [this](const EquipmentPtr& piece) { ClickMaterial(*piece); },
       .onItemSelectLimit =
           [this](const MasterItem& item) {
             return choice.ItemSelection().GetItemQuantity(item.id) + UnitsFor(item.row, Preview().remainingExp);
           },
       .onQuickChooseItems =
           [this, suitable] {
             suitable.AutoSelect(choice.ItemSelection(), choice.GetRemainAbsorbCapacity(), Preview().remainingExp);
           }},
      Term("Blacksmith/InformationMaterial"));
}

void LevelPresenter::ClickMaterial(const LightweightEquipment& piece) {
  const bool addsNothing = !choice.IsChosen(piece.Id()) && Preview().remainingExp == 0;
  if (!addsNothing || AnyEquipRune(piece.User())) ToggleMaterial(piece);  // tells why a piece with runes is refused
}

LevelUpPreview LevelPresenter::Preview() const {
  return PreviewLevelUp(*Base(), choice.ChosenIds(), choice.ItemSelection().Quantities());
}

void LevelPresenter::ShowPreview(const puser::Equipment& base) {
  const LevelUpPreview preview = Preview();
  view.ShowStatus({StatusRow::Of(Term("Blacksmith/Level"), base.level(), preview.after.level()),
                   StatusRow::Of(Term("Blacksmith/Power"), FightPoint(base), FightPoint(preview.after))});
  view.ShowGauge(preview.after.level(), LevelMax(base), ExpGaugeRatio(preview.after), preview.addedExp);
  view.ShowMaterials(choice.ChosenCount(), choice.Offer().selectMax, MaterialSummary(),
                     LevelUpMaterialSelection(base).Representative());
  view.Decision().SetDodoCost(preview.cost, true);
  view.Decision().SetReady(choice.ChosenCount() > 0);

  if (preview.remainingExp == 0) return ShowHelp(Term("Blacksmith/LevelUpHelpReachesCap"));
  ShowHelp(choice.IsFull() ? Term("Blacksmith/LevelUpHelpFull")
                           : Term("Blacksmith/LevelUpHelpRemaining", preview.remainingExp));
}

std::string LevelPresenter::MaterialSummary() const {
  std::map<uint32_t, uint32_t> countByRarity;
  for (const auto& piece : choice.ChosenEquipments()) ++countByRarity[piece->User().rarity()];
  std::string summary = Term("Blacksmith/MaterialCountItems", choice.ItemSelection().GetTotalQuantity());
  for (const auto& [rarity, count] : countByRarity)
    summary += engine::Format("   {0} ×{1}", Term(engine::Format("RarityShort{0}", rarity)).ToString(), count);
  return summary;
}

// ---- the level-up

ui::PriceQuestion LevelPresenter::Question(const puser::Equipment& base) const {
  auto question = view.Decision().Confirmation(Term("Blacksmith/DialogConfirmLvup", EquipmentName(base)));
  if (std::ranges::any_of(choice.ChosenEquipments(),
                          [](const auto& piece) { return IsValuableMaterial(piece->User()); }))
    question.attentionBody = Term("Blacksmith/DialogConfirmAttentionEquipment");
  question.showed = [] { ui::TutorialEventSystem::Notify(TutorialEvCode::Blacksmith_NotifyLevelUpConfirmDialogShow); };
  question.setup = [](ui::ConfirmCurrencyDialogView& dialog) {
    return dialog.SetPositiveTutorialEvent(TutorialEvCode::Blacksmith_LevelUpConfirmDialogOkButton);
  };
  return question;
}

engine::Task<> LevelPresenter::Decide() {
  const Record before = Base();
  const std::vector materialIds = choice.ChosenIds();
  std::vector<net::ItemQuantity> items;
  const LevelUpMaterialSelection suitable(*before);
  for (const auto* item : suitable.Materials())
    items.push_back({item->id(), choice.ItemSelection().GetItemQuantity(item->id())});
  if (!co_await ui::AskForPrice(Question(*before))) co_return;

  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::EquipmentApi::Forge(before->id(), materialIds, items);
  const Record after = FindUserEquipment(before->id());
  co_await RaiseGauge(before, after);
  SelectMaterials();
  if (after->level() == before->level()) co_return;

  const auto result = OpenResult<EquipmentResultView>();
  const rx::Guard target(
      ui::TutorialEventMaker::BindToButton(result->CloseButton(), TutorialEvCode::Blacksmith_LevelUpResultButton));
  co_await result->Play(
      {.caption = Term("Blacksmith/LevelUpResult"),
       .before = *before,
       .after = *after,
       .numbers = {Term("Blacksmith/LevelNumber", before->level()), Term("Blacksmith/LevelNumber", after->level())},
       .power = {powerBefore, character::TotalFightingPower()}});
  locks.ReleaseInput();
  const auto closed = result->WaitForTap();
  ui::TutorialEventSystem::Notify(TutorialEvCode::Blacksmith_NotifyLevelUpEffectCompleted);
  co_await closed;
}

// A tap skips the animation.
engine::Task<> LevelPresenter::RaiseGauge(Record before, Record after) {
  const ui::TapToSkip skip(root.ScreenTap());
  audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_32");
  for (ExpGaugeRise rise(*before, *after); !rise.IsDone() && !skip.IsTapped();) {
    if (rise.Step()) audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_22");
    view.ShowGauge(rise.Level(), LevelMax(*before), rise.Ratio(), rise.AddedExp());
    co_await engine::NextFrame();
  }
  view.ShowGauge(after->level(), LevelMax(*after), ExpGaugeRatio(*after), after->exp() - before->exp());
}

}  // namespace items
