#include "ui/buttons/help_button.h"

#include "app/support_contact.h"
#include "master/queries/presentation.h"
#include "pmaster/condition.pb.h"
#include "scene/surroundings.h"
#include "ui/web/web_view_request.h"

namespace ui {
namespace {

void OpenFaq(const pmaster::FunctionalTutorial& tutorial) {
  if (const auto page = app::FaqAddress(tutorial.help_query())) WebViewRequest::Open(*page);
}

}  // namespace

HelpMenuDialogView::~HelpMenuDialogView() = default;

void HelpMenuDialogView::Created() {
  subscriptions << tutorialButton->ObserveClick().Subscribe([this](auto) {
    if (tutorial) scene::Surroundings::Instance().launchCarousel(HelpButton::TutorialId(tutorial->id())).Forget();
  }) << helpButton->ObserveClick().Subscribe([this](auto) {
    if (tutorial) OpenFaq(*tutorial);
  }) << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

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
  if (tutorial->type() == kHelpOnly) return OpenFaq(*tutorial);
  dialog = Owned(ClosableDialog<HelpMenuDialogView>::Builder(*menu, [tutorial](HelpMenuDialogView& view) {
                   view.Setup(*tutorial);
                 }).BuildOnWindow());
}

}  // namespace ui
