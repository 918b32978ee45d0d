// The dialog in which the player offers their deck for hire, decides who can hire it, or withdraws it.

#pragma once

#include "engine/ui/text.h"
#include "net/api/lobby_api.h"
#include "ui/dialogs/open_closable.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

class DispatchCorpsRegistrationDialogView : public ui::InformationDialogView {
 public:
  static void Open();

  ~DispatchCorpsRegistrationDialogView() override;

 private:
  void Setup();
  engine::Task<> Register(const char* message);
  engine::Task<> Cancel();

  engine::Ref<ui::TabButtonGroup> limitButtonGroup{this, "limitButtonGroup"};
  engine::Ref<engine::Button> entryButton{this, "entryButton"};
  engine::Ref<engine::Button> updateButton{this, "updateButton"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
  engine::Ref<engine::SceneObject> entryNotice{this, "entryNotice"}, updateNotice{this, "updateNotice"};
  std::optional<ui::GeneralTabGroup<net::MercenaryLimit>> limits;
};

}  // namespace social
