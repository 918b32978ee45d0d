#include "ui/web/web_view_request.h"

#include "app/build_information/build_information.h"
#include "engine/device/device.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/net/url.h"
#include "engine/text/format.h"

namespace ui {
namespace {

std::string BuildNoticeUri(const std::string& path) { return app::BuildInformation::Instance().noticeUri + path; }

}  // namespace

std::string WebViewUrls::PrivacyPolicy() { return BuildNoticeUri("/notice/policy_webview_sp"); }
std::string WebViewUrls::TermOfService() { return BuildNoticeUri("/notice/tos_webview_sp"); }
std::string WebViewUrls::NoticeNewsTop() { return BuildNoticeUri(std::string("/news/top/") + engine::PlatformName); }
std::string WebViewUrls::GetNoticeDetail(std::string_view noticeId) {
  return BuildNoticeUri(
      engine::Format("/news/detail?target_os={0}&id={1}&page=1", engine::PlatformName, engine::EscapeUrl(noticeId)));
}

void WebViewRequest::Show(const std::string& url) { engine::AppServices().system->OpenAddress(url); }

}  // namespace ui
