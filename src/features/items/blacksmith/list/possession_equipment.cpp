#include "features/items/blacksmith/list/possession_equipment.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "features/common/icons/quantity_dialogs.h"
#include "features/items/blacksmith/list/inventory_category_selection_view.h"
#include "features/items/blacksmith/list/quick_choice_view.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/sort_dialog.h"
#include "features/story/tutorials/node_makers.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"
#include "scene/back_key_event.h"
#include "ui/messages/general_message.h"
#include "ui/quantities/quantity_dialog.h"

namespace items {

PossessionEquipment::PossessionEquipment() = default;
PossessionEquipment::~PossessionEquipment() = default;

void PossessionEquipment::Setup(BlacksmithTutorial tutorial) {
  model.emplace(app::StoredContext::Instance());
  icons.emplace(*iconList, [this](auto& icon, const auto& material) { ShowIcon(icon, material); });
  if (tutorial != BlacksmithTutorial::None) MarkTutorialTargets();

  subscriptions << model->ObserveRebuilt().Subscribe([this](auto) { ShowList(); });
  subscriptions << model->ObserveChoiceChanged().Subscribe([this](auto) {
    hasChanged = true;
    pointsOutPieces = false;
  });
  subscriptions << categories->ObserveSelected().Subscribe([this](auto category) { SelectCategory(category); });
  subscriptions << icons->ObserveSelected().Subscribe([this](const auto& material) { Click(material); });
  icons->SetOnLongPressed([this](const InventoryMaterial& material) { LongPress(material); });
  subscriptions << quickChoice->ObserveClicked().Subscribe([this](uint32_t rarity) { QuickChoose(rarity); });
  subscriptions << sortDialogButton->ObserveClick().Subscribe([this](auto) { OpenSortDialog(); });
}

void PossessionEquipment::Open(PossessionOffer offer, PossessionHandlers next, std::string whatToChoose) {
  handlers = std::move(next);
  information = std::move(whatToChoose);
  pointsOutPieces = false;
  model->SetOffer(std::move(offer));
  ShowInformation();
}

void PossessionEquipment::Close() {
  serialDialog.Clear();
  filterButton->Object().SetActive(false);
  model->SetPlayerFilter({});
  Open({.selectable = Filter<LightweightEquipment>::Deny()}, {}, {});
}

void PossessionEquipment::ReleaseOrPointOutPieces() {
  if (model->ChosenIds().empty() && model->IsFull()) return;
  const bool pointsOut = model->ChosenIds().empty() && !pointsOutPieces;
  model->ClearEquipmentSelection();
  pointsOutPieces = pointsOut;
  hasChanged = true;
  pointsOut ? audio::SeHelper::Select() : audio::SeHelper::DeSelect();
}

// ---- showing

void PossessionEquipment::LateUpdate() {
  if (!model || model->IsSuspended()) return;
  model->Update();
  if (!std::exchange(hasChanged, false)) return;
  changed.OnNext({});
  ShowInformation();
  icons->Refresh();
  FollowBackKey();
  quickChoice->Object().SetActive(static_cast<bool>(handlers.onQuickChooseItems));
  if (handlers.onQuickChooseItems) quickChoice->Show(*model);
}

void PossessionEquipment::ShowList() {
  const std::pair page(model->Category(), model->Offer().baseId);
  categories->Show(model->Offer().tabs, model->Category());
  iconList->SetEmptyMessage(model->IsEmptiedByFilter()
                                ? app::Term("Blacksmith/EmptyFilteredListMessage").ToString()
                                : BlacksmithInventoryCategorySelectionView::EmptyMessage(model->Category()));
  ui::ScrollView& scrollView = iconList->ScrollView();
  if (shownPage.second == 0) leftAt[shownPage.first] = scrollView.GetContentPosition();
  const bool isNewPage = std::exchange(shownPage, page) != page;
  icons->SetList(model->Shown(), isNewPage);
  if (isNewPage && page.second == 0 && leftAt.contains(page.first)) scrollView.MoveToTargetPosition(leftAt[page.first]);
  hasChanged = true;
}

void PossessionEquipment::ShowInformation() {
  const bool hasBase = model->Offer().baseId != 0 || model->Offer().baseRuneId != 0;
  iconList->SetInformation(hasBase && model->ChosenCount() > 0 ? std::string() : information);
}

void PossessionEquipment::ShowIcon(InventoryMaterialIconView& icon, const InventoryMaterial& material) const {
  icon.Setup(material);
  if (material.IsItem())
    return icon.SetChosenQuantity(model->ItemSelection().GetItemQuantity(material.item->master->id));
  if (material.runes) {
    const StackedRune& stack = *material.runes;
    icon.SetChosenQuantity(stack.IsEquipped() ? 0 : model->RuneSelection().GetItemQuantity(stack.Master().id()));
    return icon.SetButtonInteractable(model->Offer().selectableRunes.Apply(stack));
  }
  const uint64_t id = material.equipment->Id();
  const bool isBase = id == model->Offer().baseId;
  icon.SetEquipmentState(model->States().GetEquipmentState(id));
  icon.SetOtherJob(model->States().GetOtherJob(id));
  icon.SetBase(isBase);
  icon.SetChosen(model->IsChosen(id));
  icon.SetCandidate(pointsOutPieces && !isBase && model->IsSelectable(*material.equipment));
  icon.SetButtonInteractable(isBase || model->IsSelectable(*material.equipment));
}

void PossessionEquipment::MarkTutorialTargets() {
  icons->SetNodeMaker([](InventoryMaterialIconView& icon, const InventoryMaterial& material) {
    engine::Button& button = *icon.GetActiveIconButton();
    if (material.IsItem()) return story::MaterialItemNodeMaker().Mark(button, material.item->master->row);
    if (!material.equipment) return rx::Disposable();
    return story::EquippedWeaponNodeMaker(ui::TutorialEvCode::Blacksmith_EquippedWeaponNode)
        .Mark(button, material.equipment->Id());
  });
}

// ---- input. Handlers are copied before a call, since they may open the list anew.

void PossessionEquipment::Click(const InventoryMaterial& material) {
  if (material.runes) return ClickRunes(*material.runes);
  if (material.equipment) {
    const bool isOffered =
        material.equipment->Id() == model->Offer().baseId || model->IsSelectable(*material.equipment);
    if (const auto handle = handlers.onIconClicked; handle && isOffered) handle(material.equipment);
    return;
  }
  const MasterItem& item = *material.item->master;
  if (!model->Offer().items.Apply(item)) return;
  if (const auto handle = handlers.onItemClicked) return handle(item);
  AskQuantity(item);
}

void PossessionEquipment::ClickRunes(const StackedRune& stack) {
  if (!model->Offer().selectableRunes.Apply(stack)) return;
  if (const auto handle = handlers.onRuneIconClicked) return handle(stack);
  OpenRuneQuantitySelectDialog(stack);
}

void PossessionEquipment::LongPress(const InventoryMaterial& material) {
  if (material.equipment) return OpenEquipmentDetailDialog(material.equipment, true);
  if (const auto handle = handlers.onRuneIconLongPressed) return handle(*material.runes);
  ClickRunes(*material.runes);
}

void PossessionEquipment::SelectCategory(InventoryCategory category) {
  model->SetInventoryCategory(category);
  if (const auto handle = handlers.onChangeCategory) handle(category);
}

// The back key clears a choice before it leaves the screen, unless the operation made the choice (no `selectMax`).
void PossessionEquipment::FollowBackKey() {
  const bool hasChoice = model->Offer().selectMax > 0 && model->ChosenCount() > 0;
  if (hasChoice == backKey.has_value()) return;
  if (!hasChoice) return backKey.reset();
  backKey.emplace(scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] {
    model->ClearChoice();
    audio::SeHelper::DeSelect();
  }));
}

void PossessionEquipment::AskQuantity(const MasterItem& item) {
  uint32_t most = model->MaxQuantityOf(item.id);
  if (handlers.onItemSelectLimit) most = std::min(most, handlers.onItemSelectLimit(item));
  if (most == 0) {
    audio::SeHelper::Reject();
    return ui::GeneralMessage::Instance().PostFront(app::Term("Blacksmith/NoMoreOfThis"));
  }
  auto question = common::ItemQuantityQuestion(item.row, OwnedQuantity(item.id), most);
  question.startQuantity = model->ItemSelection().GetItemQuantity(item.id);
  question.defaultQuantity = most;
  serialDialog = ui::Owned(ui::SelectItemQuantity(
      question, [this, id = item.id](uint32_t quantity) { model->ItemSelection().SetItemQuantity(id, quantity); }));
}

// A press that can't add anything releases the button's materials.
void PossessionEquipment::QuickChoose(uint32_t rarity) {
  const PossessionHandlers current = handlers;
  if (!current.onQuickChooseItems || !current.onIconClicked) return;
  const auto tellThatNothingFits = [] {
    ui::GeneralMessage::Instance().PostFront(app::Term("Blacksmith/NothingToChoose"));
  };
  const uint32_t countBefore = model->ChosenCount();
  if (rarity == QuickChoiceView::kItems) {
    const ItemQuantities before = model->ItemSelection().Quantities();
    current.onQuickChooseItems();
    audio::SeHelper::Select();
    if (model->ItemSelection().Quantities() != before) return;
    return before.empty() ? tellThatNothingFits() : model->ItemSelection().Clear();
  }
  for (const auto& piece : model->CandidatesOfRarity(rarity)) {
    if (!model->IsChosen(piece->Id()) && !AnyEquipRune(piece->User())) current.onIconClicked(piece);
  }
  if (model->ChosenCount() != countBefore) return;
  for (const auto& piece : model->ChosenEquipments()) {
    if (piece->User().rarity() == rarity) current.onIconClicked(piece);
  }
  if (model->ChosenCount() == countBefore) tellThatNothingFits();
}

// ---- dialogs

void PossessionEquipment::OpenEquipmentDetailDialog(const EquipmentPtr& equipment, bool isEditable) {
  serialDialog = ui::Owned(EquipmentDetailDialog().Open(equipment, {.editable = isEditable}));
}

void PossessionEquipment::OpenRuneQuantitySelectDialog(const StackedRune& stack) {
  const uint32_t id = stack.Master().id();
  auto question = common::RuneQuantityQuestion(*stack.GetRune(), model->MaxRuneQuantityOf(id));
  question.startQuantity = model->RuneSelection().GetItemQuantity(id);
  question.defaultQuantity = question.max;
  serialDialog = ui::Owned(ui::SelectRuneQuantity(
      question, [this, id](uint32_t quantity) { model->RuneSelection().SetItemQuantity(id, quantity); }));
}

void PossessionEquipment::OpenSortDialog() {
  serialDialog = ui::Owned(SortDialog::Open(model->GetSortCondition(), model->ValidSortConditions(),
                                            [this](SortChoice chosen) { model->SetSortCondition(chosen); }));
}

}  // namespace items
