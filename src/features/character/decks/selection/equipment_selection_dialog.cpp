/*
 * Lets the player pick one piece from a list that follows the stored sort and filter settings.
 * Open chooses the source of candidates and ties a presenter to the dialog's view. The presenter
 * lists the candidates again whenever they or the settings change, and hands the picked piece to
 * the view, which sends it as the result. Sort, filter and detail dialogs open on top; the first
 * two only save settings, and the list picks these up through its subscription.
 */
#include "features/character/decks/selection/equipment_selection_dialog.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "features/character/decks/selection/equipment_selection_scroll_list.h"
#include "features/character/decks/selection/filter_dialog.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/sort_dialog.h"
#include "features/items/inventory/inventory_possession_view.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/sort_settings.h"
#include "master/queries/equipment.h"
#include "ui/dialogs/open_closable.h"

namespace character {

// Shows what the presenter sets and passes clicks on to it. The result is optional so that closing
// can be told from choosing: SetResult sends a piece, the close button sends none.
class EquipmentSelectionDialogView : public ui::ClosableDialogView<std::optional<items::EquipmentPtr>> {
 public:
  void SetTexts(const std::string& heading, const std::string& whenEmpty) {
    title->SetText(heading);
    list->SetEmptyMessage(whenEmpty);
  }
  void SetPossession(const items::InventoryPossession& storage) {
    possessionView->SetUsedCapacity(storage.Used());
    possessionView->SetMaxCapacity(storage.Capacity());
  }
  void SetFiltered(bool isFiltered) { filterMark->SetActive(isFiltered); }
  void SetResult(const items::EquipmentPtr& piece) { SendResult(piece); }

  items::InventoryIconListView& List() const { return *list; }
  rx::Observable<rx::Unit> ObserveSortClicked() const { return sortButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveFilterClicked() const { return filterButton->ObserveClick(); }

 private:
  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  }

  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<items::InventoryIconListView> list{this, "list"};
  engine::Ref<items::InventoryPossessionView> possessionView{this, "possessionView"};
  engine::Ref<engine::Button> sortButton{this, "sortButton"}, filterButton{this, "filterButton"};
  engine::Ref<engine::SceneObject> filterMark{this, "filterMark"};
};

namespace {

using app::Term;

// The title, and the text for an empty list.
std::pair<std::string, std::string> SelectionTexts(const EquipmentSelectionOptions& options) {
  // The favourite groups are tested before the category, so their texts win whatever the category
  // is.
  if (options.group == EquipmentSelectionGroup::FavoriteStylish)
    return {Term("Dialog/EquipmentSelectionStylish"), Term("Dialog/EquipmentSelectionNoSelectableStylish")};
  if (options.group == EquipmentSelectionGroup::FavoriteCharacter)
    return {Term("Dialog/EquipmentSelectionFavorite"), Term("Dialog/EquipmentNoSelectableCharacter")};
  if (master::IsCharacterInventory(options.category))
    return {Term("Dialog/EquipmentSelectionCharacter"), Term("Dialog/EquipmentNoSelectableCharacter")};
  return {Term("Dialog/EquipmentSelectionAccessory"), Term("Dialog/EquipmentNoSelectableAccessory")};
}

items::FilterSettings ToFilterSettings(EquipmentSelectionGroup group) {
  using enum items::FilterSettings;
  // Indexed by the value of the group, so the order has to follow EquipmentSelectionGroup. A value
  // beyond the third entry makes `at` throw.
  constexpr std::array kByGroup{SelectionEquipment, SelectionFavoriteCharacter, SelectionFavoriteStylish};
  return kByGroup.at(static_cast<size_t>(group));
}

// Lives while the dialog is open.
class EquipmentSelectionPresenter {
 public:
  EquipmentSelectionPresenter(EquipmentSelectionDialogView& view, const EquipmentSelectionOptions& options,
                              const rx::Observable<items::EquipmentList>& candidates,
                              const items::IEquipmentStateProvider& states)
      : view(view),
        options(options),
        states(states),
        sortCategory(items::ToInventoryCategory(options.category)),
        filter(ToFilterSettings(options.group)),
        icons(view.List(), states, options.isDispEquipmentBoost) {
    const auto [title, whenEmpty] = SelectionTexts(options);
    view.SetTexts(title, whenEmpty);
    const items::LightweightInventory inventory(app::StoredContext::Instance());
    view.SetPossession(inventory.StorageFor(options.category));
    // The marker reads wornId each time it is called, so a later change shows after a refresh. It
    // is set before the subscription below, which may deliver a list at once.
    icons.SetMarker([this](const auto& piece) { return EquipmentMarks{.isRemovable = piece.Id() == wornId}; });

    const auto choices = sorts.ObserveSortCondition(sortCategory).CombineLatest(filter.ObserveFilterData());
    // CombineLatest waits until candidates, sort and filter have each arrived once, then fires on
    // a change of any. Only the candidates are passed on, as Show reads the current settings from
    // the repositories.
    subscriptions << candidates.CombineLatest(choices).Subscribe([this](const auto& latest) { Show(latest.first); });
    subscriptions << icons.ObserveSelected().Subscribe([this](const auto& piece) { Pick(piece); });
    icons.SetOnLongPressed([this](const auto& piece) { OpenDetail(piece); });
    subscriptions << view.ObserveSortClicked().Subscribe([this](auto) { OpenSort(); });
    subscriptions << view.ObserveFilterClicked().Subscribe([this](auto) {
      // Assigning to the serial disposable disposes of the dialog it held before, so at most one
      // of the detail, sort and filter dialogs is kept.
      dialog =
          FilterDialog::Create(filter.GetFilterData(), [this](const items::FilterData& data) { filter.SetData(data); });
    });
  }

 private:
  void Show(const items::EquipmentList& candidates) {
    view.SetFiltered(!filter.GetFilterData().IsDefault());
    // Filters first, so that only the pieces that remain are sorted.
    icons.SetList(items::EquipmentSort::Sort(filter.GetFilterData().Filter(candidates), options.category,
                                             sorts.GetSortCondition(sortCategory), states));
  }

  void Pick(const items::EquipmentPtr& piece) {
    // Picking the worn piece means taking it out, hence the other sound. The result is the same
    // piece in both cases, so the receiver has to work out which was meant.
    piece->Id() == wornId ? audio::SeHelper::DeSelect() : audio::SeHelper::Select();
    view.SetResult(piece);
  }

  void OpenDetail(const items::EquipmentPtr& piece) {
    audio::SeHelper::Ok();
    // Outside the Equipment group the entry that takes a piece out of the decks is hidden. The
    // callback may use `this` because the presenter owns the detail dialog.
    dialog = ui::Owned(items::EquipmentDetailDialog().Open(
        piece, {.editable = true,
                .enableMenu = true,
                .isForceHideDeleteOrganization = options.group != EquipmentSelectionGroup::Equipment,
                .onDoneDeleteOrganization = [this](const auto& removed) { ForgetWorn(removed->Id()); }}));
  }

  void ForgetWorn(uint64_t removedId) {
    // With wornId at 0 the piece loses its removable mark at the refresh, and picking it
    // afterwards counts as a normal selection.
    if (removedId == wornId) wornId = 0;
    icons.Refresh();
  }

  void OpenSort() {
    // The conditions on offer depend on the equipment category, but the choice is saved under the
    // inventory category, so equipment categories that map to the same one share it.
    dialog = ui::Owned(items::SortDialog::Open(
        sorts.GetSortCondition(sortCategory), items::EquipmentSort::GetValidSortConditions(options.category),
        [this](items::SortChoice choice) { sorts.SetSortCondition(sortCategory, choice); }));
  }

  EquipmentSelectionDialogView& view;
  // A copy, since the presenter outlives the call that opened the dialog. It must stay declared
  // before wornId, which is initialised from it.
  const EquipmentSelectionOptions options;
  uint64_t wornId = options.id;  // until it is taken out of all decks
  // Only a reference, so the provider has to outlive the dialog.
  const items::IEquipmentStateProvider& states;
  const items::InventoryCategory sortCategory;
  items::InventoryCategorySortRepository sorts;
  items::FilterRepository filter;
  EquipmentSelectionScrollList icons;
  rx::SerialDisposable dialog;
  // Declared last and so destroyed first: the callbacks are cut off before the list, the
  // repositories and the open dialog that they use go away.
  rx::CompositeDisposable subscriptions;
};

}  // namespace

rx::Disposable EquipmentSelectionDialog::Open(const EquipmentSelectionOptions& options, OnSelected onSelected) const {
  // A list given in the options replaces the player's own pieces of the category.
  const auto candidates = options.overwriteEquipments.value_or(owned.ObserveEquipmentsByCategory(options.category));
  const auto present = [options, candidates, &states = states](EquipmentSelectionDialogView& view) {
    auto presenter = std::make_shared<EquipmentSelectionPresenter>(view, options, candidates, states);
    // The disposable holds the last reference to the presenter once this function returns.
    // Disposing of it destroys the presenter and with it the subscriptions and any dialog it
    // opened.
    return rx::Disposable([presenter]() mutable { presenter.reset(); });
  };
  return ui::OpenChoice<EquipmentSelectionDialogView>(present, std::move(onSelected));
}

}  // namespace character
