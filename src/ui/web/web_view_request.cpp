#include "ui/web/web_view_request.h"

#include "app/build_information/build_information.h"
#include "engine/device/device.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"

namespace ui {
namespace {

std::string BuildNoticeUri(const std::string& path) { return app::BuildInformation::Instance().noticeUri + path; }

}  // namespace

std::string WebViewUrls::PrivacyPolicy() { return BuildNoticeUri("/notice/policy_webview_sp"); }
std::string WebViewUrls::TermOfService() { return BuildNoticeUri("/notice/tos_webview_sp"); }
std::string WebViewUrls::NoticeNewsTop() { return BuildNoticeUri(std::string("/news/top/") + engine::PlatformName); }

void WebViewRequest::Show(const std::string& url) { engine::AppServices().system->OpenAddress(url); }

}  // namespace ui
