/*
 * Turns the dialog's clicks into a yes-or-no result: the agree button sends true, the disagree
 * button and closing send false. The two document buttons open a web view and send no result.
 */
#include "ui/title/title_term_dialog.h"

#include "ui/web/web_view_request.h"

namespace ui {

void TitleTermDialog::Created() {
  // The returned handler holds its own copies of this and agrees, so it outlives the call of
  // Created.
  const auto answer = [this](bool agrees) { return [this, agrees](auto) { SendResult(agrees); }; };
  subscriptions << AgreeButton->ObserveClick().Subscribe(answer(true))
                << DisagreeButton->ObserveClick().Subscribe(answer(false))
                << ObserveCloseClicked().Subscribe(answer(false)) << ShowTermButton->ObserveClick().Subscribe([](auto) {
                     WebViewRequest::Show(WebViewUrls::TermOfService());
                   })
                << ShowPrivacyPolicyButton->ObserveClick().Subscribe(
                       [](auto) { WebViewRequest::Show(WebViewUrls::PrivacyPolicy()); });
}

}  // namespace ui
