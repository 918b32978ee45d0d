// Opens pages of the notice server, such as news, help and terms:
//
//   WebViewRequest::Show(WebViewUrls::PrivacyPolicy());

#pragma once

#include <string>
#include <string_view>

#include "engine/task/task.h"

namespace ui {

struct WebViewUrls {
  static std::string& NoticeServer();  // from the build information, unless the local world replaces it

  static std::string PrivacyPolicy();
  static std::string TermOfService();
  static std::string Payment();
  static std::string GetHelp(uint32_t detailId = 0);  // 0 opens the overview
  static std::string GachaDropRate(uint32_t jobId);
  static std::string NoticeNewsTop();
  static std::string GetNoticeDetail(std::string_view noticeId);
};

struct WebViewRequest {
  static void Show(const std::string& url);
  // Opens an address from a text or a constant. "/help/guide" is a page of the notice server; other addresses open in
  // the browser.
  static void Open(const std::string& address);
  // Completes when the dialog has closed. Cancelling the task closes the dialog.
  static engine::Task<> ShowAsync(const std::string& url);
};

}  // namespace ui
