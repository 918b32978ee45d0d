// Pages of the notice server: news, help, terms.
//
//   WebViewRequest::Show(WebViewUrls::PrivacyPolicy());

#pragma once

#include <string>

namespace ui {

struct WebViewUrls {
  static std::string PrivacyPolicy();
  static std::string TermOfService();
  static std::string NoticeNewsTop();
};

struct WebViewRequest {
  // In the browser, until there is a window for it.
  static void Show(const std::string& url);
};

}  // namespace ui
