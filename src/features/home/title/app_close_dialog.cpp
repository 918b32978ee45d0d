/*
 * Decides from the master data whether the closing notice is due, and shows it with a button for
 * the refund. The master data must be loaded before ShouldOpen is called. The address of the
 * refund page is requested anew at each click.
 */
#include "features/home/title/app_close_dialog.h"

#include "engine/ui/text.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "net/auth/authorization.h"
#include "pmaster/system.pb.h"
#include "proto/account.pb.h"
#include "ui/web/web_view_request.h"

namespace home {

AppCloseDialog::AppCloseDialog() = default;
AppCloseDialog::~AppCloseDialog() = default;

bool AppCloseDialog::ShouldOpen() {
  // Several rows may have this key. Among those in their period the first by priority decides, so
  // a "0" there outweighs a "1" behind it. Without a row the dialog stays away.
  const auto flags = master::SortedBy<&pmaster::Constant::priority>(master::Where(
      master::MasterRepository::Get<pmaster::Constant>(),
      [](const pmaster::Constant& row) { return row.key() == "app_close_flag" && master::IsInPeriod(row); }));
  return !flags.empty() && flags.front()->value() == "1";
}

std::shared_ptr<ui::BaseDialog> AppCloseDialog::Open(const AppCloseDialog& original) {
  return ui::ClosableDialog<AppCloseDialog>::Builder(original).SetAnimation(ui::DontMove).BuildOnWindow();
}

void AppCloseDialog::Created() {
  // A constant of 0 leaves the body's text as it is.
  if (const auto text = master::MasterUtil::GetConstantValue<uint32_t>("app_close_dialog_body_text_name"))
    body->SetText(master::MasterUtil::GetText(text));
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << refundButton->ObserveClick().Subscribe([this](auto) {
                     subscriptions << net::Authorization::ClosingRepayment().Subscribe(
                         [](const auto& reply) { ui::WebViewRequest::Open(reply->repayment_site_url()); });
                   });
}

}  // namespace home
