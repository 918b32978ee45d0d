// The list of owned things beside every blacksmith operation. An operation opens it with an offer for each of its
// phases, and decides what a tap does.

#pragma once

#include "engine/ui/button.h"
#include "features/items/blacksmith/list/inventory_material_icon_view.h"
#include "features/items/blacksmith/rules/possession_model.h"
#include "features/items/blacksmith/rules/sub_menus.h"
#include "features/items/inventory/inventory_icon_list_view.h"

namespace items {

class BlacksmithInventoryCategorySelectionView;
class QuickChoiceView;

using MaterialIconList = InventoryIconList<InventoryMaterialIconView, InventoryMaterial>;

// Any of them may be empty.
struct PossessionHandlers {
  std::function<void(const EquipmentPtr&)> onIconClicked = {};        // a selectable piece, or the base
  std::function<void(const MasterItem&)> onItemClicked = {};          // without it, the list asks for a quantity
  std::function<uint32_t(const MasterItem&)> onItemSelectLimit = {};  // the most that it then offers
  std::function<void(const StackedRune&)> onRuneIconClicked = {};     // without it, the list asks for a quantity
  std::function<void(const StackedRune&)> onRuneIconLongPressed = {};
  // Shows the quick choice. Its rarity buttons go through onIconClicked.
  std::function<void()> onQuickChooseItems = {};
  std::function<void(InventoryCategory)> onChangeCategory = {};  // by the player
};

class PossessionEquipment : public engine::Component {
 public:
  PossessionEquipment();
  ~PossessionEquipment() override;

  void Setup(BlacksmithTutorial tutorial);
  PossessionModel& Model() { return *model; }

  // `information` tells the player what to choose. It gives way to the icons while materials for a base are chosen.
  // The earlier choice is cleared.
  void Open(PossessionOffer offer, PossessionHandlers handlers, std::string information);
  void Close();
  // Closing the list hides this button and switches the player's filter off.
  engine::Button& FilterButton() const { return *filterButton; }

  // At most once a frame, after the offer, the choice or the owned things changed. Never while the list is suspended.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }

  // For a tap on the slot of material pieces. Releases the chosen ones; without any, it points out those that can be
  // chosen, until the next tap or choice. Does nothing when other materials suffice.
  void ReleaseOrPointOutPieces();

  void OpenEquipmentDetailDialog(const EquipmentPtr& equipment, bool isEditable);
  void OpenRuneQuantitySelectDialog(const StackedRune& stack);
  // The list has one dialog at a time: the next one closes this, and so does closing the list.
  void KeepDialog(rx::Disposable dialog) { serialDialog = std::move(dialog); }

 private:
  void LateUpdate() override;
  void ShowList();
  void ShowInformation();
  void ShowIcon(InventoryMaterialIconView& icon, const InventoryMaterial& material) const;
  void MarkTutorialTargets();

  void Click(const InventoryMaterial& material);
  void ClickRunes(const StackedRune& stack);
  void LongPress(const InventoryMaterial& material);
  void SelectCategory(InventoryCategory category);
  void FollowBackKey();
  void AskQuantity(const MasterItem& item);
  void QuickChoose(uint32_t rarity);
  void OpenSortDialog();

  engine::Ref<BlacksmithInventoryCategorySelectionView> categories{this, "categories"};
  engine::Ref<InventoryIconListView> iconList{this, "iconList"};
  engine::Ref<QuickChoiceView> quickChoice{this, "quickChoice"};
  engine::Ref<engine::Button> filterButton{this, "filterButton"}, sortDialogButton{this, "sortDialogButton"};

  std::optional<PossessionModel> model;
  std::optional<MaterialIconList> icons;
  PossessionHandlers handlers;
  std::string information;
  std::pair<InventoryCategory, uint64_t> shownPage;  // the category and the base
  std::map<InventoryCategory, glm::vec2> leftAt;     // pages without a base reopen where the player left them
  bool hasChanged = false, pointsOutPieces = false;
  rx::Subject<rx::Unit> changed;
  rx::SerialDisposable serialDialog;
  std::optional<rx::Guard> backKey;  // while something is chosen
};

}  // namespace items
