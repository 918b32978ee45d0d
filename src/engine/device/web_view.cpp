#include "engine/device/web_view.h"

#include "engine/net/url.h"

namespace engine {
namespace {

// Returns the text before the mark, and leaves the text behind it in `rest`.
std::string_view CutAt(std::string_view& rest, std::string_view mark) {
  const auto end = rest.find(mark);
  const auto front = rest.substr(0, end);
  rest = end == std::string_view::npos ? std::string_view() : rest.substr(end + mark.size());
  return front;
}

}  // namespace

WebViewMessage WebViewMessage::Parse(std::string_view address) {
  WebViewMessage message{.raw = std::string(address)};
  message.scheme = CutAt(address, "://");
  message.path = CutAt(address, "?");
  while (!address.empty()) {
    auto value = CutAt(address, "&");
    const auto key = CutAt(value, "=");
    if (!key.empty()) message.arguments.emplace(key, UnescapeUrl(value));
  }
  return message;
}

}  // namespace engine
