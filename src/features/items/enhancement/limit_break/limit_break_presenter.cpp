#include "features/items/enhancement/limit_break/limit_break_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/blacksmith/results/failure_views.h"
#include "features/items/enhancement/rules/limit_break.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "net/api/equipment_api.h"
#include "pmaster/item.pb.h"

namespace items {
namespace {

constexpr auto kLimitBreakItem = proto::ItemCategory::EquipmentLimitBreakMaterial;
constexpr auto kEventLimitBreakItem = proto::ItemCategory::EquipmentLimitBreakMaterialEvent;

}  // namespace

using app::Term;

LimitBreakPresenter::LimitBreakPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithLimitExceededView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::LimitBreak, Term("Blacksmith/LimitExceededHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/SubLimitExceeded"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentLimitBreakSynthesisCost);
  subscriptions << view.ItemSlot().OnClickObservable().Subscribe([this](auto) { ReleaseItems(kLimitBreakItem); });
  subscriptions << view.EventItemSlot().OnClickObservable().Subscribe(
      [this](auto) { ReleaseItems(kEventLimitBreakItem); });
  subscriptions << view.EquipmentSlot().OnClickObservable().Subscribe([this](auto) { list.ReleaseOrPointOutPieces(); });
  subscriptions << view.ObservePassiveSkillsClicked().Subscribe([this](auto) {
    using Dialog = LimitExceededPassiveSkillDialogView;
    if (const auto base = Base()) dialog = ui::OpenClosable<Dialog>([base](Dialog& skills) { skills.Setup(*base); });
  });
  subscriptions << view.ObserveEventBoostClicked().Subscribe([this](auto) { OpenEventBoosts(); });
}

// ---- the choice

void LimitBreakPresenter::SetupMaterialItem(Record base) {
  const uint32_t required = LimitBreakRequiredCount(*base);
  const auto isMaterial = [this, base](const LightweightEquipment& piece) {
    return IsLimitBreakMaterial(piece.User(), *base) && choice.CanConsumable(piece);
  };
  const auto itemsFirst = [](const InventoryMaterial& material) -> uint64_t {
    if (!material.IsItem()) return 2;
    return material.item->master->itemCategory == kLimitBreakItem ? 0 : 1;
  };
  PossessionHandlers handlers{.onIconClicked = [this](const EquipmentPtr& piece) { ToggleMaterial(*piece); }};
  if (required == 1) handlers.onItemClicked = [this](const MasterItem& item) { ClickSingleItem(item); };
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial},
             .baseId = base->id(),
             .selectable = isMaterial,
             .listed = isMaterial,
             .items = [base](const MasterItem& item) { return IsLimitBreakMaterial(item.row, *base); },
             .materialOrder = itemsFirst,
             .selectMax = required},
            std::move(handlers), Term("Blacksmith/InformationMaterial"));
}

void LimitBreakPresenter::ClickSingleItem(const MasterItem& item) {
  const bool chooses = !choice.ItemSelection().IsSelected(item.id);
  choice.ClearEquipmentSelection();
  choice.ItemSelection().Assign({{item.id, chooses ? 1 : 0}});
  PlaySelection(chooses);
}

void LimitBreakPresenter::ReleaseItems(ItemType type) {
  const uint32_t chosenBefore = choice.ChosenCount();
  for (const auto* item : master::ItemMaster::FindAllByType(type))
    choice.ItemSelection().SetItemQuantity(item->id(), 0);
  if (choice.ChosenCount() != chosenBefore) PlaySelection(false);
}

// ---- the preview

void LimitBreakPresenter::ShowPreview(const puser::Equipment& base) {
  puser::Equipment after = Clone(base);
  after.set_limit_break(base.limit_break() + 1);
  view.ShowStatus({StatusRow::Of(Term("Blacksmith/SubLimitExceeded"), base.limit_break(), after.limit_break()),
                   LevelCapRow(base, after),
                   StatusRow::Of(Term("Blacksmith/Power"), FightPoint(base), FightPoint(after)),
                   StatusRow::Of(Term("Blacksmith/RuneSlots"), RuneSlotNum(base), RuneSlotNum(after))});
  view.SetHasEventBoost(EquipmentBoostUtil::ContainsEquipmentBoost(base.equipment_id()));

  const uint32_t required = choice.Offer().selectMax;
  const uint32_t available = ShowItemSlot(view.ItemSlot(), kLimitBreakItem, base) +
                             ShowItemSlot(view.EventItemSlot(), kEventLimitBreakItem, base) + ShowEquipmentSlot(base);
  view.ShowCount(choice.ChosenCount(), required);
  view.Decision().SetDodoCost(LimitBreakCost());
  view.Decision().SetReady(required != 0 && choice.ChosenCount() == required);
  if (available < required) return ShowHelp({}, {Term("Blacksmith/EnhancedHelpLackOfMaterials")});
  ShowHelp(Term("Blacksmith/LimitExceededHelpSelected"));
}

uint32_t LimitBreakPresenter::ShowItemSlot(MaterialView& slot, ItemType type, const puser::Equipment& base) {
  const auto suitable = master::Where(master::ItemMaster::FindAllByType(type),
                                      [&base](const pmaster::Item& item) { return IsLimitBreakMaterial(item, base); });
  slot.Object().SetActive(!suitable.empty());
  if (suitable.empty()) return 0;
  uint32_t chosen = 0, owned = 0;
  for (const auto* item : suitable) {
    chosen += choice.ItemSelection().GetItemQuantity(item->id());
    owned += OwnedQuantity(item->id());
  }
  slot.Show(
      *std::ranges::min(suitable, {}, &pmaster::Item::sub_category));  // shows the general item for all suitable ones
  ShowSlotState(slot, chosen, owned);
  return owned;
}

uint32_t LimitBreakPresenter::ShowEquipmentSlot(const puser::Equipment& base) {
  puser::Equipment wanted;
  wanted.set_equipment_id(base.equipment_id());
  wanted.set_rarity(proto::Rarity::Ur);
  const std::string kind = IsAccessoryCategory(GroupCategory(base)) ? Term("Accessory") : Term("Equipment");
  view.EquipmentSlot().Show(wanted, Term("Blacksmith/LabelEquipmentMaterial", kind));
  const auto owned = static_cast<uint32_t>(choice.SelectableEquipments().size());
  ShowSlotState(view.EquipmentSlot(), choice.ChosenIds().size(), owned);
  return owned;
}

void LimitBreakPresenter::ShowSlotState(MaterialView& slot, uint32_t chosen, uint32_t owned) const {
  using State = MaterialView::State;
  slot.SetCountText(Term("Blacksmith/ChosenOfOwned", chosen, owned));
  const State idle = choice.ChosenCount() == 0 ? State::Focus : State::NoSelect;
  slot.SetState(owned == 0 ? State::Unavailable : chosen > 0 ? State::Selected : idle);
}

void LimitBreakPresenter::OpenEventBoosts() {
  const auto base = Base();
  if (!base) return;
  dialog = ui::Owned(
      EquipmentBoostDetailDialog::Open(EquipmentBoostUtil::FindRunning(base->equipment_id()), base->limit_break()));
}

// ---- the request and its result

engine::Task<> LimitBreakPresenter::Decide() {
  const Record before = Base();
  const std::vector materialIds = choice.ChosenIds();
  const ItemQuantities items = choice.ItemSelection().Quantities();
  auto question = view.Decision().Confirmation(Term("Blacksmith/DialogConfirmLimitExceeded", EquipmentName(*before)));
  if (!materialIds.empty()) question.attentionBody = Term("Blacksmith/DialogConfirmAttentionEquipment");
  if (!co_await ui::AskForPrice(question)) co_return;

  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::EquipmentApi::LimitBreak(before->id(), materialIds, items);
  const Record after = FindUserEquipment(before->id());
  SelectMaterials();

  if (after->limit_break() <= before->limit_break()) {
    const auto result = OpenResult<LimitEnhanceFailedCountView>();
    co_await result->Play(
        {Term("Blacksmith/EnhancedFailure"), &MasterOf(*before), Term("Blacksmith/LimitExceededFailedResult")});
    locks.ReleaseInput();
    co_await result->WaitForTap();
    co_return;
  }
  const auto result = OpenResult<EquipmentResultView>();
  co_await result->Play(
      {.caption = Term("Blacksmith/LimitExceededResult"),
       .before = *before,
       .after = *after,
       .numbers = {std::to_string(before->limit_break()), std::to_string(after->limit_break())},
       .power = {powerBefore, character::TotalFightingPower()},
       .firstRows = LevelMax(*before) == LevelMax(*after) ? StatusRows() : StatusRows{LevelCapRow(*before, *after)}});
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
