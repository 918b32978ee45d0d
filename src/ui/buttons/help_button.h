// The question mark of a screen: it leads to the tutorial of what the screen is about, or to the questions that others
// had.
//
//   header.helpButton->SetFunctionalTutorialId(proto::FunctionalTutorialID::Shop);

#pragma once

#include <functional>

#include "proto/enum_system.pb.h"
#include "ui/dialogs/closable_dialog.h"

namespace pmaster {
class FunctionalTutorial;
}

namespace ui {

// Offers both ways.
class HelpMenuDialogView : public ClosableDialogView<> {
 public:
  ~HelpMenuDialogView() override;

  void Setup(const pmaster::FunctionalTutorial& row) { tutorial = &row; }

  // Shows the pictures of a tutorial again. Set at the start by the feature that has them.
  static inline std::function<void(const pmaster::FunctionalTutorial&)> showTutorial;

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

  // Hidden while there is nothing to help with.
  void SetFunctionalTutorialId(TutorialId id);

  // For a screen that helps in its own way.
  void SetShow(bool value);
  rx::Observable<rx::Unit> ObserveClicked() const;

 protected:
  void Created() override;

 private:
  void Help();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Template<HelpMenuDialogView> menu{this, "menu"};
  TutorialId tutorialId = proto::FunctionalTutorialID::Init;  // none
  bool isShown = false;
  rx::SerialDisposable dialog;
};

}  // namespace ui
