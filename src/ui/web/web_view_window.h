// The dialog that shows a web page. Pages send messages to the client by links such as "vellomarin://close-webview".

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
struct WebViewMessage;
}

namespace ui {

class TextWebView;

class WebViewWindow : public ClosableDialogView<> {
 public:
  static constexpr std::string_view Scheme = "vellomarin";

  WebViewWindow();
  ~WebViewWindow() override;

  void Show(const std::string& url);
  void Hide() { SendResult(); }
  void HandleMessage(const engine::WebViewMessage& message);

 private:
  void Created() override;
  void FollowTarget(const std::string& raw);

  engine::Ref<TextWebView> view{this, "view"};
};

}  // namespace ui
