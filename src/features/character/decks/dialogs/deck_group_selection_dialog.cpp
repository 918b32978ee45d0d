#include "features/character/decks/dialogs/deck_group_selection_dialog.h"

#include <numeric>

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "features/character/decks/dialogs/deck_detail_dialog.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/common/icons/equipment_slot_views.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace character {

class DeckGroupSelectionListNodeView : public engine::Component {
 public:
  void SetDeck(const std::string& name, const MainDeck& deck, bool isInUse) {
    deckNameText->SetText(name);
    selectedFrame->SetActive(isInUse);
    for (int line = 0; line < DeckConstants::Lines; ++line) {
      fronts[line]->SetEquipment(*deck.GetLine(line).Front(), /*isDispEquipmentBoost=*/true);
      rears[line]->SetEquipment(*deck.GetLine(line).Rear(), /*isDispEquipmentBoost=*/true);
    }
  }
  rx::Observable<rx::Unit> ObserveClicked() const { return markButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveDetailButtonClicked() const { return detailButton->ObserveClick(); }

 private:
  engine::Ref<engine::Button> markButton{this, "markButton"}, detailButton{this, "detailButton"};
  engine::Ref<engine::Text> deckNameText{this, "deckNameText"};
  engine::Ref<engine::SceneObject> selectedFrame{this, "selectedFrame"};
  engine::RefList<common::EquipmentSetIconView> fronts{this, "fronts", DeckConstants::Lines};
  engine::RefList<common::EquipmentSetIconView> rears{this, "rears", DeckConstants::Lines};
};

class DeckGroupSelectionDialogView : public ui::ClosableDialogView<std::optional<uint32_t>> {
 public:
  void Show(const DeckRepository& repository) {
    decks = &repository;
    rows.emplace(*deckScrollView);
    tabs.emplace(*tabGroup);
    std::vector<ui::TabNodePtr> groups;
    for (uint32_t group = 1; group <= DeckConstants::MaxDeckGroup(); ++group)
      groups.push_back(tabs->CreateTabNode(group, app::GetGroupName(*decks->Group(group))));
    tabs->Setup(groups);
    tabs->SelectAt(DeckHelper::GetGroupIndex(decks->CurrentDeck()->idx()) - 1);
    subscriptions << tabs->ObserveTabChanged().Subscribe([this](uint32_t group) { ShowGroup(group); });
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  }

 private:
  using Row = DeckGroupSelectionListNodeView;

  void ShowGroup(uint32_t group) {
    std::vector<uint32_t> numbers(DeckConstants::MaxDeckEachGroup());
    std::iota(numbers.begin(), numbers.end(), DeckHelper::GetDeckIndex(group, 1));
    rowClicks.Clear();
    rows->SetList(
        numbers, [this](Row& row, uint32_t index) { ShowDeck(row, index); },
        [this](Row& row, uint32_t) {
          rowClicks << row.ObserveClicked().Subscribe([this, &row](auto) { SendResult(rows->GetPair(row)->model); });
          rowClicks << row.ObserveDetailButtonClicked().Subscribe(
              [this, &row](auto) { OpenDetail(rows->GetPair(row)->model); });
        });
    rows->MoveToTargetIndex(static_cast<int>(DeckHelper::GetDeckIndexInGroup(decks->CurrentDeck()->idx())) - 1);
  }

  // A deck that was never used starts as a copy of the current one.
  DeckRecord EquipmentOf(uint32_t index) const {
    const DeckRecord stored = decks->FindDeck(index);
    return stored ? stored : decks->CurrentDeck();
  }

  void ShowDeck(Row& row, uint32_t index) const {
    row.SetDeck(DeckHelper::GetDeckName(decks->CopyCurrentJobDeckAt(index)), decks->CreateMainDeck(EquipmentOf(index)),
                index == decks->CurrentDeck()->idx());
  }

  void OpenDetail(uint32_t index) {
    const auto& stored = app::StoredContext::Instance();
    dialog = DeckDetailDialog::Open({.deck = EquipmentOf(index),
                                     .find = decks->Finder(),
                                     .jobLevel = app::CurrentJob(stored)->level(),
                                     .totalJobLevel = app::GetTotalJobLevel(stored),
                                     .isDispEquipmentBoost = true});
  }

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<ui::VerticalScrollView> deckScrollView{this, "deckScrollView"};
  const DeckRepository* decks = nullptr;
  std::optional<ui::GeneralTabGroup<uint32_t>> tabs;
  std::optional<ui::ScrollListController<Row, uint32_t>> rows;
  rx::CompositeDisposable rowClicks;
  rx::SerialDisposable dialog;
};

rx::Disposable DeckGroupSelectionDialog::Open(const DeckRepository& decks,
                                              std::function<void(const uint32_t&)> onSelected) {
  return ui::OpenChoice<DeckGroupSelectionDialogView>([&decks](auto& view) { view.Show(decks); },
                                                      std::move(onSelected));
}

}  // namespace character
