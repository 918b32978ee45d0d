// Lists every piece of equipment in the master data, with a search over ids and names.

#pragma once

#include "engine/ui/text.h"
#include "ui/buttons/button_parts.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"

namespace pmaster {
class Equipment;
}  // namespace pmaster

namespace character {

class SelectEquipmentNodeView : public engine::Component {
 public:
  void SetTag(const std::string& tag) { textName->SetText(tag); }
  rx::Observable<rx::Unit> ObserveSelected() const { return buttonSelect->ObserveClick(); }

 private:
  engine::Ref<engine::Button> buttonSelect{this, "buttonSelect"};
  engine::Ref<engine::Text> textName{this, "textName"};
};

class SelectEquipmentDialogView : public ui::ClosableDialogView<const pmaster::Equipment*> {
 public:
  // `onClosed` gets the chosen row, or null from the close button.
  static rx::Disposable Open(std::function<void(const pmaster::Equipment*)> onClosed);

 private:
  void Started() override;
  void ShowMatches(const std::string& text);

  engine::Ref<ui::ButtonSearch> buttonSearch{this, "buttonSearch"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<SelectEquipmentNodeView, const pmaster::Equipment*>> rows;
  rx::CompositeDisposable rowClicks;
};

}  // namespace character
