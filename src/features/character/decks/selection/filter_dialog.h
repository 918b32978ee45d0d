// Chooses which jobs, races, rarities and backgrounds a list of equipment shows.

#pragma once

#include "features/character/decks/selection/filter_button_object.h"
#include "features/items/equipment/rules/filter_data.h"
#include "ui/dialogs/closable_dialog.h"

namespace character {

class FilterDialog : public ui::ClosableDialogView<std::optional<items::FilterData>> {
 public:
  // Edits a copy; `onOk` isn't called when the player closes the dialog.
  static rx::Disposable Create(const items::FilterData& data, std::function<void(const items::FilterData&)> onOk);

 private:
  void Created() override;
  void Bind(FilterButtonObject& button, int32_t items::FilterData::* mask, uint32_t value, const std::string& label);

  // Each list begins with the value 1.
  engine::RefList<FilterButtonObject> jobs{this, "jobs", 6}, races{this, "races", 6}, rarities{this, "rarities", 6};
  engine::Ref<FilterButtonObject> buttonBG{this, "buttonBG"};
  engine::Ref<engine::Button> okButton{this, "okButton"}, resetButton{this, "resetButton"};
  rx::ReactiveProperty<items::FilterData> filterData;
};

}  // namespace character
