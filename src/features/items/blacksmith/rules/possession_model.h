// The state of the one list that all blacksmith operations share: what it offers, and what the player has chosen.
//
// A chosen piece always passes the offer's `selectable` test. One that stops passing, because it was locked, worn or
// sold meanwhile, is dropped from the choice with the next Update().

#pragma once

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/items/blacksmith/rules/inventory_material.h"
#include "features/items/blacksmith/rules/item_selection.h"
#include "features/items/blacksmith/rules/rune_selection.h"
#include "features/items/equipment/rules/filter.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/inventory_category.h"
#include "features/items/inventory/rules/item_inventory.h"
#include "features/items/inventory/rules/sort_settings.h"

namespace items {

inline constexpr std::array kBaseCategories{InventoryCategory::Weapon, InventoryCategory::Armor,
                                            InventoryCategory::Accessory1, InventoryCategory::Accessory2};
bool IsDefaltBaseCategory(InventoryCategory category);
bool IsMaterialCategory(InventoryCategory category);  // ReinforcedMaterial or Inheritance

// The entries of the list in one phase of an operation.
struct PossessionOffer {
  std::vector<InventoryCategory> tabs = {kBaseCategories.begin(), kBaseCategories.end()};
  uint64_t baseId = 0;  // marked as the base. It leads the equipment tabs, followed by what is selectable
  Filter<LightweightEquipment> selectable = {};           // other pieces are greyed out
  Filter<LightweightEquipment> listed = {};               // other pieces are left out, of any tab
  Filter<MasterItem> items = Filter<MasterItem>::Deny();  // those of the material tabs
  uint64_t baseRuneId = 0;                                // never chosen as material
  Filter<LightweightRune> listedRunes = {};               // of the two rune tabs
  Filter<StackedRune> selectableRunes = {};               // other stacks are greyed out
  InventoryMaterialSort::CustomOrder materialOrder = {};  // of materials and runes, after "selectable first"
  uint32_t selectMax = 0;                                 // pieces, units of items and runes together
  bool takesRunes = false;                                // pieces with runes may be chosen; the player keeps the runes
};

class PossessionModel {
 public:
  explicit PossessionModel(const app::StoredContext& stored);

  const LightweightEquipmentRepository& Equipments() const { return equipments; }
  const LightweightRuneRepository& Runes() const { return runes; }
  const IEquipmentStateProvider& States() const { return states; }
  // Neither locked, nor in a deck, nor a favourite. Nothing else may be offered as material.
  bool CanConsumable(const LightweightEquipment& piece) const;
  // Why a piece can't be consumed: by the first deck with it in a main or skin slot, then the favourites.
  EquipmentState GetConsumeEquipmentState(uint64_t id) const;

  // Clears the choice. The category stays if the offer has it, and otherwise becomes its first.
  void SetOffer(PossessionOffer next);
  const PossessionOffer& Offer() const { return offer; }
  void SetTabFilter(std::vector<InventoryCategory> tabs);  // in place of the offer's; the choice stays
  void SetInventoryCategory(InventoryCategory next);
  InventoryCategory Category() const { return category; }
  // The player's own filter, on top of the offer's. It outlasts offers.
  void SetPlayerFilter(Filter<LightweightEquipment> filter);
  std::vector<SortCondition> ValidSortConditions() const;
  SortChoice GetSortCondition() const { return sorts.GetSortCondition(category); }
  void SetSortCondition(SortChoice choice);

  // ---- the choice
  bool IsSelectable(const LightweightEquipment& piece) const { return offer.selectable.Apply(piece); }
  bool IsChosen(uint64_t id) const;
  const std::vector<uint64_t>& ChosenIds() const { return chosenIds; }  // in the order of choosing
  EquipmentList ChosenEquipments() const;
  void SetChosen(uint64_t id, bool isChosen);
  void ClearEquipmentSelection();
  void ClearChoice();  // of equipment, items and runes
  BlacksmithItemSelection& ItemSelection() { return itemSelection; }
  const BlacksmithItemSelection& ItemSelection() const { return itemSelection; }
  BlacksmithRuneSelection& RuneSelection() { return runeSelection; }
  const BlacksmithRuneSelection& RuneSelection() const { return runeSelection; }
  uint32_t ChosenCount() const;
  uint32_t GetRemainAbsorbCapacity() const;  // beside the chosen pieces; items don't count
  bool IsFull() const { return ChosenCount() >= offer.selectMax; }
  // The most units of the item that may be chosen, those already chosen included.
  uint32_t MaxQuantityOf(uint32_t itemId) const;
  uint32_t MaxRuneQuantityOf(uint32_t runeMasterId) const;
  EquipmentList SelectableEquipments() const;  // of all categories, without the base
  // Returns the pieces that a rarity toggle selects: at most `selectMax` pieces, the strongest first.
  EquipmentList CandidatesOfRarity(uint32_t rarity) const;
  rx::Observable<rx::Unit> ObserveChoiceChanged() const { return choiceChanged; }

  // ---- the shown list
  // Call once a frame. It rebuilds the list if anything changed and nobody suspends it.
  void Update();
  const InventoryMaterials& Shown() const { return shown; }
  bool IsEmptiedByFilter() const;  // the player's own filter hides everything that the offer lists
  rx::Observable<rx::Unit> ObserveRebuilt() const { return rebuilt; }
  rx::Guard SuspendUpdate();
  bool IsSuspended() const { return *suspensions > 0; }

 private:
  void KeepCategoryOffered();
  void DropInvalidChoices();
  InventoryMaterials ListEquipment() const;
  InventoryMaterials ListMaterials() const;
  InventoryMaterials ListRunes() const;
  uint32_t RoomBeside(uint32_t chosenOfKind) const;
  bool IsListed(const LightweightEquipment& piece) const;

  const app::StoredContext& stored;
  const LightweightEquipmentRepository equipments;
  const LightweightRuneRepository runes;
  const character::DeckEquipmentStateProvider states;
  const ItemRepository ownedItems;
  InventoryCategorySortRepository sorts;

  PossessionOffer offer;
  Filter<LightweightEquipment> playerFilter;
  InventoryCategory category = InventoryCategory::Weapon;
  std::vector<uint64_t> chosenIds;
  BlacksmithItemSelection itemSelection;
  BlacksmithRuneSelection runeSelection{runes};

  InventoryMaterials shown;
  bool isOutdated = true;
  std::shared_ptr<int> suspensions = std::make_shared<int>();  // guards may outlive the model
  rx::Subject<rx::Unit> choiceChanged, rebuilt;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
