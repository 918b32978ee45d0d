#include "features/items/blacksmith/rules/possession_model.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "proto/user_data.pb.h"

namespace items {

bool IsDefaltBaseCategory(InventoryCategory category) { return std::ranges::count(kBaseCategories, category) > 0; }

bool IsMaterialCategory(InventoryCategory category) {
  return category == InventoryCategory::ReinforcedMaterial || category == InventoryCategory::Inheritance;
}

PossessionModel::PossessionModel(const app::StoredContext& stored)
    : stored(stored), equipments(stored), runes(stored), states(stored), ownedItems(stored) {
  subscriptions << stored.ObserveStoredDataDelta().Subscribe(
      [this](const auto& delta) { isOutdated |= delta->has_equipment() || delta->has_item() || delta->has_rune(); });
  subscriptions << states.ObserveEquipmentStateChanged().Subscribe([this](auto) { isOutdated = true; });
  subscriptions << itemSelection.ObserveSelection().Merge(runeSelection.ObserveSelection()).Subscribe([this](auto) {
    choiceChanged.OnNext({});
  });
}

bool PossessionModel::CanConsumable(const LightweightEquipment& piece) const {
  return piece.User().is_protected() == 0 && states.GetEquipmentState(piece.Id()) == EquipmentState::Free;
}

EquipmentState PossessionModel::GetConsumeEquipmentState(uint64_t id) const {
  for (const auto& [deckId, deck] : stored.Get<proto::StoredJobDeck>()) {
    if (app::IsEquipedMain(*deck, id)) return EquipmentState::EquippedAsMain;
    if (app::IsEquipedStylish(*deck, id)) return EquipmentState::EquippedAsStylish;
  }
  const auto player = stored.Get<puser::Player>();
  const bool isFavorite = id == player->favorite_equipment_id_1() || id == player->favorite_equipment_id_2() ||
                          id == player->favorite_equipment_id_3();
  return isFavorite ? EquipmentState::EquippedAsFavorite : EquipmentState::Free;
}

void PossessionModel::SetOffer(PossessionOffer next) {
  offer = std::move(next);
  isOutdated = true;
  KeepCategoryOffered();
  chosenIds.clear();
  itemSelection.Clear();
  runeSelection.Reset(offer.baseRuneId);
}

void PossessionModel::SetTabFilter(std::vector<InventoryCategory> tabs) {
  if (tabs == offer.tabs) return;
  offer.tabs = std::move(tabs);
  isOutdated = true;
  KeepCategoryOffered();
}

void PossessionModel::KeepCategoryOffered() {
  if (!offer.tabs.empty() && std::ranges::count(offer.tabs, category) == 0) category = offer.tabs.front();
}

void PossessionModel::SetInventoryCategory(InventoryCategory next) {
  if (std::ranges::count(offer.tabs, next) == 0) return;
  category = next;
  isOutdated = true;
}

void PossessionModel::SetPlayerFilter(Filter<LightweightEquipment> filter) {
  playerFilter = std::move(filter);
  isOutdated = true;
}

std::vector<SortCondition> PossessionModel::ValidSortConditions() const {
  if (IsDefaltBaseCategory(category)) return EquipmentSort::GetValidSortConditions(ToEquipmentGroupCategory(category));
  if (IsMaterialCategory(category))
    return {InventoryMaterialSort::ValidSortConditions.begin(), InventoryMaterialSort::ValidSortConditions.end()};
  return {StackedRuneSort::ValidSortConditions.begin(), StackedRuneSort::ValidSortConditions.end()};
}

void PossessionModel::SetSortCondition(SortChoice choice) {
  sorts.SetSortCondition(category, choice);
  isOutdated = true;
}

// ---- the choice

bool PossessionModel::IsChosen(uint64_t id) const { return std::ranges::count(chosenIds, id) > 0; }

EquipmentList PossessionModel::ChosenEquipments() const {
  EquipmentList pieces;
  for (const uint64_t id : chosenIds) {
    if (const auto piece = equipments.Find(id)) pieces.push_back(piece);
  }
  return pieces;
}

void PossessionModel::SetChosen(uint64_t id, bool isChosen) {
  if (IsChosen(id) == isChosen) return;
  if (isChosen) {
    const auto piece = equipments.Find(id);
    if (!piece || id == offer.baseId || !IsSelectable(*piece)) return;
    chosenIds.push_back(id);
  } else {
    std::erase(chosenIds, id);
  }
  choiceChanged.OnNext({});
}

void PossessionModel::ClearEquipmentSelection() {
  if (chosenIds.empty()) return;
  chosenIds.clear();
  choiceChanged.OnNext({});
}

void PossessionModel::ClearChoice() {
  ClearEquipmentSelection();
  itemSelection.Clear();
  runeSelection.Clear();
}

uint32_t PossessionModel::GetRemainAbsorbCapacity() const {
  return offer.selectMax - std::min<uint32_t>(offer.selectMax, chosenIds.size());
}

uint32_t PossessionModel::MaxQuantityOf(uint32_t itemId) const {
  return std::min(RoomBeside(itemSelection.GetItemQuantity(itemId)), OwnedQuantity(itemId));
}

uint32_t PossessionModel::MaxRuneQuantityOf(uint32_t runeMasterId) const {
  return std::min(RoomBeside(runeSelection.GetItemQuantity(runeMasterId)),
                  runeSelection.GetSelectableItemQuantity(runeMasterId));
}

uint32_t PossessionModel::RoomBeside(uint32_t chosenOfKind) const {
  return offer.selectMax - std::min(offer.selectMax, ChosenCount() - chosenOfKind);
}

uint32_t PossessionModel::ChosenCount() const {
  return chosenIds.size() + itemSelection.GetTotalQuantity() + runeSelection.GetTotalQuantity();
}

EquipmentList PossessionModel::SelectableEquipments() const {
  auto pieces = equipments.GetEquipments();
  std::erase_if(pieces, [this](const auto& piece) { return piece->Id() == offer.baseId || !IsSelectable(*piece); });
  return pieces;
}

EquipmentList PossessionModel::CandidatesOfRarity(uint32_t rarity) const {
  auto pieces = SelectableEquipments();
  std::erase_if(pieces, [rarity](const auto& piece) { return piece->User().rarity() != rarity; });
  std::ranges::stable_sort(pieces, std::greater(), [](const auto& piece) { return piece->Power(); });
  if (pieces.size() > offer.selectMax) pieces.erase(pieces.begin() + offer.selectMax, pieces.end());
  return pieces;
}

// ---- the shown list

void PossessionModel::Update() {
  if (!isOutdated || IsSuspended()) return;
  isOutdated = false;
  DropInvalidChoices();
  if (IsDefaltBaseCategory(category))
    shown = ListEquipment();
  else
    shown = IsMaterialCategory(category) ? ListMaterials() : ListRunes();
  rebuilt.OnNext({});
}

bool PossessionModel::IsEmptiedByFilter() const {
  if (!shown.empty()) return false;
  const auto pieces = IsDefaltBaseCategory(category) ? equipments.GetEquipments(ToEquipmentGroupCategory(category))
                                                     : equipments.GetEquipments();
  return std::ranges::any_of(
      pieces, [this](const auto& piece) { return offer.listed.Apply(*piece) && !playerFilter.Apply(*piece); });
}

rx::Guard PossessionModel::SuspendUpdate() {
  ++*suspensions;
  return rx::Guard([count = suspensions] { --*count; });
}

void PossessionModel::DropInvalidChoices() {
  std::erase_if(chosenIds, [this](uint64_t id) {
    const auto piece = equipments.Find(id);
    return !piece || !IsSelectable(*piece);
  });
  itemSelection.Assign(itemSelection.Quantities());
  runeSelection.DropUnavailable();
}

bool PossessionModel::IsListed(const LightweightEquipment& piece) const {
  return offer.listed.Apply(piece) && playerFilter.Apply(piece);
}

InventoryMaterials PossessionModel::ListEquipment() const {
  const auto group = ToEquipmentGroupCategory(category);
  auto pieces = equipments.GetEquipments(group);
  std::erase_if(pieces, [this](const auto& piece) { return !IsListed(*piece); });
  const auto aroundBase = [this](const LightweightEquipment& piece) -> uint64_t {
    if (offer.baseId == 0 || piece.Id() == offer.baseId) return 0;
    return IsSelectable(piece) ? 1 : 2;
  };
  return ToMaterials(EquipmentSort::Sort(std::move(pieces), group, GetSortCondition(), states, {}, aroundBase));
}

InventoryMaterials PossessionModel::ListMaterials() const {
  InventoryMaterials materials;
  for (const Item& stack : ItemInventory(ownedItems).GetItemList()) {
    if (offer.items.Apply(*stack.master)) materials.push_back({.item = stack});
  }
  for (const auto& piece : equipments.GetEquipments()) {
    if (IsListed(*piece)) materials.push_back({.equipment = piece});
  }
  const auto selectableFirst = [this](const InventoryMaterial& material) {
    if (!material.IsItem() && !IsSelectable(*material.equipment)) return std::numeric_limits<uint64_t>::max();
    return offer.materialOrder ? offer.materialOrder(material) : 0;
  };
  return InventoryMaterialSort::Sort(std::move(materials), GetSortCondition(), states, selectableFirst);
}

InventoryMaterials PossessionModel::ListRunes() const {
  auto owned = runes.GetRunes();
  std::erase_if(owned, [this](const auto& rune) { return !offer.listedRunes.Apply(*rune); });
  // The player chooses the first rune of a stack, so the strongest comes first.
  owned = RuneSort::Sort(std::move(owned), {.condition = SortCondition::Power});
  InventoryMaterials stacks;
  for (auto& stack : StackedRuneSort::Sort(StackRunes(owned, StackedRuneInventory::StackLimit()), GetSortCondition()))
    stacks.push_back({.runes = std::move(stack)});
  std::ranges::stable_sort(stacks, {}, [this](const InventoryMaterial& stack) {
    return std::pair(!offer.selectableRunes.Apply(*stack.runes), offer.materialOrder ? offer.materialOrder(stack) : 0);
  });
  return stacks;
}

}  // namespace items
