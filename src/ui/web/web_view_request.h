// Pages of the notice server: news, help, terms.
//
//   WebViewRequest::Show(WebViewUrls::PrivacyPolicy());

#pragma once

#include <string>
#include <string_view>

#include "engine/task/task.h"

namespace ui {

struct WebViewUrls {
  static std::string& NoticeServer();  // that of the build, unless the local world replaces it

  static std::string PrivacyPolicy();
  static std::string TermOfService();
  static std::string Payment();
  static std::string GetHelp(uint32_t detailId = 0);  // 0: the top page
  static std::string GachaDropRate(uint32_t jobId);
  static std::string NoticeNewsTop();
  static std::string GetNoticeDetail(std::string_view noticeId);
};

struct WebViewRequest {
  static void Show(const std::string& url);
  // What a text or a constant names: "/help/guide" is a page of the notice server, anything else opens in the browser.
  static void Open(const std::string& address);
  // Ends when the dialog has closed; cancelling it closes the dialog.
  static engine::Task<> ShowAsync(const std::string& url);
};

}  // namespace ui
