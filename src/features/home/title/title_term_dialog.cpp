/*
 * Turns each way out of the dialog into one bool: agreeing sends true, while disagreeing and
 * closing send false. The buttons for the two documents open a web view and send no result.
 */
#include "features/home/title/title_term_dialog.h"

#include "ui/web/web_view_request.h"

namespace home {

void TitleTermDialog::Created() {
  // The outer call fixes the answer, and the handler it returns ignores the event's value.
  const auto answer = [this](bool agrees) { return [this, agrees](auto) { SendResult(agrees); }; };
  subscriptions << AgreeButton->ObserveClick().Subscribe(answer(true))
                << DisagreeButton->ObserveClick().Subscribe(answer(false))
                << ObserveCloseClicked().Subscribe(answer(false)) << ShowTermButton->ObserveClick().Subscribe([](auto) {
                     ui::WebViewRequest::Show(ui::WebViewUrls::TermOfService());
                   })
                << ShowPrivacyPolicyButton->ObserveClick().Subscribe(
                       [](auto) { ui::WebViewRequest::Show(ui::WebViewUrls::PrivacyPolicy()); });
}

}  // namespace home
