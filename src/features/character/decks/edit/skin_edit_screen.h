// The skin screen of the deck scene: dresses the front of one line.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/decks/edit/deck_edit_context.h"
#include "features/character/decks/rules/editors/skin_editor.h"
#include "features/character/decks/selection/equipment_selection_scroll_list.h"
#include "features/common/icons/avatar/avatar_view.h"
#include "features/common/icons/equipment_slot_views.h"
#include "features/items/inventory/rules/sort_settings.h"
#include "ui/tabs/general_tab_group.h"

namespace character {

// Holds the widgets for dressing one deck line and, beside them, the controller that runs the
// editing. The view makes no decisions: it turns clicks into observables and is told which
// SkinDeckLine and which active position to show. The controller keeps the editor, the sort
// settings, the tabs and the candidate icons together for one visit, so they are released with it.
// Its edits are tasks, since they can suspend while the screen is still in use.
class SkinEditView : public engine::Component {
 public:
  ui::TabButtonGroup& Tabs() const { return *tabGroup; }
  items::InventoryIconListView& List() const { return *list; }
  common::AvatarView& Avatar() const { return *avatarView; }

  void SetDeckLine(const SkinDeckLine& line);
  void SetActivePosition(SkinPosition position);

  rx::Observable<SkinPosition> ObserveEditFlagClicked() const;
  rx::Observable<rx::Unit> ObserveSortClicked() const { return sortButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveResetClicked() const { return resetButton->ObserveClick(); }

 private:
  engine::Ref<common::AvatarView> avatarView{this, "avatarView"};
  // By StylishFlag::Position.
  engine::RefList<common::EquipmentSkinIconView> iconViews{this, "iconViews", 5};
  engine::RefList<engine::SceneObject> hiddenMarks{this, "hiddenMarks", 5};
  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<items::InventoryIconListView> list{this, "list"};
  engine::Ref<engine::Button> sortButton{this, "sortButton"}, resetButton{this, "resetButton"};
};

// Lives for one visit of the screen.
class SkinEditController : public engine::TaskOwner {
 public:
  SkinEditController(SkinEditView& view, const DeckEditContext& context, int lineIndex);
  ~SkinEditController();

 private:
  void SetUpTabs();
  void ShowLine();
  void ShowCandidates();
  void OpenDetail(const items::EquipmentPtr& piece);
  void OpenSort();
  // Takes the pointer by value, so the coroutine's own frame keeps the piece alive while it is
  // suspended.
  engine::Task<> EditAsync(items::EquipmentPtr piece);
  engine::Task<> EditFlagAsync(SkinPosition position);
  engine::Task<> ResetAsync();

  // Weak, so the controller does not keep the view alive; check it before use, above all after a
  // suspension.
  const engine::Weak<SkinEditView> view;
  // Held by reference, so the context must outlive this controller.
  const DeckEditContext& context;
  const SkinEditor editor;
  items::InventoryCategorySortRepository sorts;
  ui::GeneralTabGroup<SkinPosition> tabs;
  EquipmentSelectionScrollList icons;
  std::optional<SkinPosition> listed;  // what the icons are for
  // Assigning a new dialog disposes the one held before, so at most one is held at a time.
  rx::SerialDisposable dialog;
};

}  // namespace character
