// Pages of the notice server: news, help, terms.
//
//   WebViewRequest::Show(WebViewUrls::PrivacyPolicy());

#pragma once

#include <string>
#include <string_view>

namespace ui {

struct WebViewUrls {
  static std::string PrivacyPolicy();
  static std::string TermOfService();
  static std::string NoticeNewsTop();
  static std::string GetNoticeDetail(std::string_view noticeId);
};

struct WebViewRequest {
  // In the browser, until there is a window for it.
  static void Show(const std::string& url);
};

}  // namespace ui
