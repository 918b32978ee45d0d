// Web pages inside the client. This one shows nothing.

#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/device/screen.h"
#include "engine/net/http_headers.h"
#include "engine/rx/subject.h"

namespace engine {

// What a page tells the client by leading to an address of a scheme that belongs to it: "scheme://path?key=value&…".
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
  // Covers the area, which may change while it is shown.
  virtual void Show(float /*seconds*/) {}
  virtual void SetArea(const ScreenArea& /*area*/) {}

  // Goes with every page.
  virtual void SetHeaders(const HttpHeaders& /*headers*/) {}
  // Pages may send messages by this scheme from now on.
  virtual void AddScheme(std::string_view /*scheme*/) {}

  rx::Subject<WebViewMessage> message;
  // Asked when the player wants to leave the page; without an answer the view stays.
  std::function<bool()> mayClose;
};

}  // namespace engine
