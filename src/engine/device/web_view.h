// The interface for web pages inside the client. This default shows nothing.

#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/device/screen.h"
#include "engine/net/http_headers.h"
#include "engine/rx/subject.h"

namespace engine {

// A message from a page, sent by navigating to an address with a registered scheme: "scheme://path?key=value&…".
struct WebViewMessage {
  std::string raw;
  std::string scheme;
  std::string path;
  std::map<std::string, std::string> arguments;

  static WebViewMessage Parse(std::string_view address);
};

class WebView {
 public:
  virtual ~WebView() = default;

  virtual void Load(std::string_view /*address*/) {}
  // Shows the view within `area`, which may change while it is shown.
  virtual void Show(float /*seconds*/) {}
  virtual void SetArea(const ScreenArea& /*area*/) {}

  // Sends these headers with every page request.
  virtual void SetHeaders(const HttpHeaders& /*headers*/) {}
  // Registers a scheme with which pages can send messages.
  virtual void AddScheme(std::string_view /*scheme*/) {}

  rx::Subject<WebViewMessage> message;
  // Called when the player wants to close the page. If it is unset, the view stays open.
  std::function<bool()> mayClose;
};

}  // namespace engine
