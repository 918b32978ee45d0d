// The help button of a screen. It opens the tutorial about the screen's subject, or the FAQ:
//
//   header.helpButton->SetFunctionalTutorialId(proto::FunctionalTutorialID::Shop);

#pragma once

#include "proto/enum_system.pb.h"
#include "ui/dialogs/closable_dialog.h"

namespace pmaster {
class FunctionalTutorial;
}

namespace ui {

// Lets the player choose between tutorial and FAQ.
class HelpMenuDialogView : public ClosableDialogView<> {
 public:
  ~HelpMenuDialogView() override;

  void Setup(const pmaster::FunctionalTutorial& row) { tutorial = &row; }

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Button> tutorialButton{this, "tutorialButton"}, helpButton{this, "helpButton"};
  const pmaster::FunctionalTutorial* tutorial = nullptr;
};

class HelpButton : public engine::Component {
 public:
  using TutorialId = proto::FunctionalTutorialID::Enum;

  ~HelpButton() override;

  // Hides the button if there is no help for that id.
  void SetFunctionalTutorialId(TutorialId id);

  // For screens with their own help.
  void SetShow(bool value);
  rx::Observable<rx::Unit> ObserveClicked() const;

 protected:
  void Created() override;

 private:
  void Help();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Template<HelpMenuDialogView> menu{this, "menu"};
  TutorialId tutorialId = proto::FunctionalTutorialID::Init;  // Init means that none is set
  bool isShown = false;
  rx::SerialDisposable dialog;
};

}  // namespace ui
