#include "ui/web/web_view_request.h"

#include "app/build_information/build_information.h"
#include "engine/device/device.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/text/format.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"
#include "ui/web/web_view_window.h"

namespace ui {
namespace {

std::string BuildNoticeUri(const std::string& path) { return WebViewUrls::NoticeServer() + path; }

std::shared_ptr<BaseDialog> OpenWebDialog(const std::string& url) {
  return ClosableDialog<WebViewWindow>::Builder(ResidentView<WebViewWindow>(),
                                                [url](WebViewWindow& window) { window.Show(url); })
      .SetSpawner(NoObjectPooling)  // stops a page that is still loading when the dialog closes
      .SetAnimation(DontMove)
      .BuildOnWindow();
}

}  // namespace

std::string& WebViewUrls::NoticeServer() {
  static std::string address = app::BuildInformation::Instance().noticeUri;
  return address;
}

std::string WebViewUrls::PrivacyPolicy() { return BuildNoticeUri("/notice/policy_webview_sp"); }
std::string WebViewUrls::TermOfService() { return BuildNoticeUri("/notice/tos_webview_sp"); }
std::string WebViewUrls::Payment() { return BuildNoticeUri("/notice/lawpayment_webview_sp"); }
std::string WebViewUrls::GetHelp(uint32_t detailId) {
  return BuildNoticeUri(detailId == 0 ? "/help/top" : "/help/top?detail_id=" + std::to_string(detailId));
}
std::string WebViewUrls::GachaDropRate(uint32_t jobId) {
  return BuildNoticeUri("/news/gacha?job_id=" + std::to_string(jobId));
}
std::string WebViewUrls::NoticeNewsTop() { return BuildNoticeUri(std::string("/news/top/") + engine::PlatformName); }
std::string WebViewUrls::GetNoticeDetail(std::string_view noticeId) {
  // Don't escape the id, as links may append parameters to it.
  return BuildNoticeUri(engine::Format("/news/detail?target_os={0}&id={1}&page=1", engine::PlatformName, noticeId));
}

void WebViewRequest::Show(const std::string& url) { OpenWebDialog(url); }
void WebViewRequest::Open(const std::string& address) {
  address.starts_with('/') ? Show(BuildNoticeUri(address)) : engine::AppServices().system->OpenAddress(address);
}
engine::Task<> WebViewRequest::ShowAsync(const std::string& url) { return UntilClosed(OpenWebDialog(url)); }

}  // namespace ui
