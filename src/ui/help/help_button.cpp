#include "ui/help/help_button.h"

#include "app/support/support_contact.h"
#include "master/queries/presentation.h"
#include "pmaster/condition.pb.h"

namespace ui {

HelpMenuDialogView::HelpMenuDialogView() : tutorialButton(this, "tutorialButton"), helpButton(this, "helpButton") {}
HelpMenuDialogView::~HelpMenuDialogView() = default;

void HelpMenuDialogView::Created() {
  subscriptions << tutorialButton->ObserveClick().Subscribe([this](auto) {
    if (tutorial && showTutorial) showTutorial(*tutorial);
  }) << helpButton->ObserveClick().Subscribe([this](auto) {
    if (tutorial) app::OpenFaq(tutorial->help_query());
  }) << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

HelpButton::HelpButton() : button(this, "button"), menu(this, "menu") {}
HelpButton::~HelpButton() = default;

void HelpButton::SetFunctionalTutorialId(TutorialId id) {
  tutorialId = id;
  SetShow(id != proto::FunctionalTutorialID::Init);
}

void HelpButton::SetShow(bool value) {
  isShown = value;
  Object().SetActive(value);
}

rx::Observable<rx::Unit> HelpButton::ObserveClicked() const { return button->ObserveClick(); }

void HelpButton::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) { Help(); })
                << rx::Disposable([this] { dialog.Dispose(); });
  if (!isShown) Object().SetActive(false);
}

void HelpButton::Help() {
  const auto tutorial = master::TutorialMaster::FindByPk(tutorialId);
  if (!tutorial) return;
  constexpr uint32_t kHelpOnly = 5;
  if (tutorial->type() == kHelpOnly) return app::OpenFaq(tutorial->help_query());
  dialog = Owned(ClosableDialog<HelpMenuDialogView>::Builder(*menu, [tutorial](HelpMenuDialogView& view) {
                   view.Setup(*tutorial);
                 }).BuildOnWindow());
}

}  // namespace ui
