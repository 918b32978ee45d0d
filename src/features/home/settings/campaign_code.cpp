/*
 * Sends a campaign code, turns the outcome into one message and shows it in a dialog. The task
 * ends when the player closes that dialog.
 */
#include "features/home/settings/campaign_code.h"

#include "engine/text/localization.h"
#include "net/api/app_api.h"
#include "pcommon/common.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace home {
namespace {

using app::Term;

engine::Task<std::string> Answer(std::string code) {
  try {
    co_await net::SerialCodeApi::Add(code).With(net::RequestOption::ThrowOnError);
    co_return Term("CampaignCode/UsingSuccess").ToString();
  } catch (const net::ProtoRequestException& refusal) {
    // A refusal with code 7 looks up "CampaignCode/UsingError_7", and a code without its own text
    // gets the general message.
    const auto reason = engine::Translate(engine::Format("CampaignCode/UsingError_{0}", refusal.error->code()));
    co_return reason ? *reason : Term("CampaignCode/UsingError").ToString();
  }
}

}  // namespace

engine::Task<> UseCampaignCode(std::string code) {
  const auto asking = Answer(std::move(code));
  const auto answer = co_await asking;
  co_await ui::UntilClosed(ui::OpenOk(answer));
}

}  // namespace home
