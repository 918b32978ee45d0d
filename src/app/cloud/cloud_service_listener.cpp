#include "app/cloud/cloud_service_listener.h"

#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/log_time.h"

namespace app {
namespace {

// Logging happens on any thread, and the services may be replaced meanwhile: hold on to the crash reporter.
std::function<void(const engine::LogEntry&)> ReportErrors() {
  return [crashes = engine::AppServices().crashes](const engine::LogEntry& entry) {
    if (entry.type != engine::LogType::Error && entry.type != engine::LogType::Exception) return;
    crashes->SetKey("time", engine::LogTime());
    crashes->ReportError(entry.text, "");
  };
}

}  // namespace

// Tokens, messages and links aren't logged, as they can identify the player.
CloudServiceListener::CloudServiceListener() : errors(ReportErrors()) {
  const auto& services = engine::AppServices();
  subscriptions << services.push->tokenReceived.Subscribe([this](const std::string& received) {
    engine::LogInfo("Token Received");
    token = received;
  }) << services.push->messageReceived.Subscribe([](const std::string&) { engine::LogInfo("Push message received"); })
                << services.links->received.Subscribe([this](const std::string& link) { OnDynamicLinkReceived(link); });
}

engine::Task<> CloudServiceListener::GetTokenAsync() {
  if (!token.empty()) co_return;
  const auto received = co_await engine::AppServices().push->FetchToken();
  if (received.empty())
    engine::LogInfo("Failed to get token.");
  else
    token = received;
}

void CloudServiceListener::OnDynamicLinkReceived(std::string_view link) {
  constexpr std::string_view kTransition = "http://transition/";
  engine::AppServices().links->ForgetLaunchLink();
  if (link.starts_with(kTransition))
    transition.OnNext(std::string(link.substr(kTransition.size())));
  else
    engine::LogWarning("deep link is invalid");
}

}  // namespace app
