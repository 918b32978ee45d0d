#include "ui/web/web_view_window.h"

#include "app/support_contact.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "net/web_config.h"
#include "scene/links/transition_util.h"
#include "ui/web/text_web_view.h"

namespace ui {
namespace {

void OpenUriOf(const engine::WebViewMessage& message) {
  const auto uri = message.arguments.find("uri");
  if (uri == message.arguments.end()) return engine::LogError("Required param (uri).");
  engine::AppServices().system->OpenAddress(uri->second);
}

void OpenEmailOf(const engine::WebViewMessage& message) {
  const auto type = message.arguments.find("type");
  if (type == message.arguments.end()) return engine::LogError("Required param (type).");
  if (type->second != "contact") return engine::LogError("Undefined type " + type->second + ".");
  app::ContactSupport();
}

}  // namespace

WebViewWindow::WebViewWindow() = default;
WebViewWindow::~WebViewWindow() = default;

void WebViewWindow::Created() {
  view->AddScheme(Scheme);
  subscriptions << view->message.Subscribe([this](const engine::WebViewMessage& message) { HandleMessage(message); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { Hide(); });
}

void WebViewWindow::Show(const std::string& url) {
  view->SetHeaders(net::ProtoHttpConfig::Get()->headers);
  view->Load(url);
}

void WebViewWindow::HandleMessage(const engine::WebViewMessage& message) {
  if (message.scheme != Scheme) return;
  if (message.path == "close-webview") return Hide();
  if (message.path == "open-uri") return OpenUriOf(message);
  if (message.path == "open-email") return OpenEmailOf(message);
  if (message.path == "target") return FollowTarget(message.raw);
  engine::LogError("Undefined path (" + message.path + ").");
}

void WebViewWindow::FollowTarget(const std::string& raw) {
  const size_t query = raw.find('?');
  if (query == std::string::npos || query + 1 == raw.size()) return engine::LogError("Invalid message " + raw);
  scene::TransitionUtil::JumpFromLinkFormat(raw.substr(query + 1), true);
  Hide();
}

}  // namespace ui
