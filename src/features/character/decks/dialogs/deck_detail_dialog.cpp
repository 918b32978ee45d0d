#include "features/character/decks/dialogs/deck_detail_dialog.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "features/character/decks/views/deck_bonus_view.h"
#include "features/character/decks/views/main_deck_view.h"
#include "features/character/decks/views/sub_deck_view.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "puser/job.pb.h"
#include "ui/tabs/general_tab_group.h"

namespace character {

class DeckDetailDialogView : public ui::InformationDialogView {
 public:
  void Show(const MainDeck& main, const SubDeck& sub, const DeckDetail& detail) {
    const DeckViewOptions options{.isEditable = false, .isDispEquipmentBoost = detail.isDispEquipmentBoost};
    mainDeckView->SetDeck(main, MainDeckLock::Create(detail.totalJobLevel), options);
    bonusView->SetDeck(main);
    subDeckView->SetDeck(sub, SubDeckSlot(detail.deck->job_id(), detail.jobLevel), options);

    upperTab.emplace(*tabGroup);
    upperTab->Setup({upperTab->CreateTabNode(DeckTab::Main, app::Term("DeckMain")),
                     upperTab->CreateTabNode(DeckTab::Sub, app::Term("DeckSub"))});
    subscriptions << upperTab->ObserveTabChanged().Subscribe([this](DeckTab tab) {
      mainFrame->SetActive(tab == DeckTab::Main);
      subDeckView->Object().SetActive(tab == DeckTab::Sub);
    });
    subscriptions << mainDeckView->ObserveEdit()
                         .Merge(subDeckView->ObserveEdit())
                         .Subscribe([this, isOwn = detail.runes == Runes::Player,
                                     dialog = items::EquipmentDetailDialog(detail.runes)](const DeckEditEvent& slot) {
                           if (!slot.equipment->HasValue()) return;
                           audio::SeHelper::Ok();
                           piece = ui::Owned(dialog.Open(slot.equipment, {.editable = isOwn}));
                         });
  }

 private:
  enum class DeckTab { Main, Sub };
  using Runes = items::EquipmentDetailDialog::Source;

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<engine::SceneObject> mainFrame{this, "mainFrame"};
  engine::Ref<MainDeckView> mainDeckView{this, "mainDeckView"};
  engine::Ref<DeckBonusView> bonusView{this, "bonusView"};
  engine::Ref<SubDeckView> subDeckView{this, "subDeckView"};
  std::optional<ui::GeneralTabGroup<DeckTab>> upperTab;
  rx::SerialDisposable piece;  // its dialog
};

rx::Disposable DeckDetailDialog::Open(const DeckDetail& detail) {
  return ui::OpenClosable<DeckDetailDialogView>(
      [detail, main = MainDeck(detail.deck, detail.find), sub = SubDeck(*detail.deck, detail.find)](auto& view) {
        view.Show(main, sub, detail);
      });
}

}  // namespace character
