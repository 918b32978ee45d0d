// Interfaces to everything outside the client. Code looks them up here; tests replace them by fakes, see
// tests/support/fake_services.h.

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/device/app_life.h"
#include "engine/device/screen.h"

namespace engine {

class Analytics;
class Attribution;
class CrashReporter;
class Device;
class DynamicLinks;
class LocalNotifications;
class OperatingSystem;
class PushMessages;
class RewardedVideo;
class WebView;

// A default-constructed set contains services that do nothing.
struct Services {
  Services();

  Screen screen;
  AppLife life;
  std::shared_ptr<Device> device;
  std::shared_ptr<OperatingSystem> system;
  std::shared_ptr<LocalNotifications> notifications;
  std::shared_ptr<CrashReporter> crashes;
  std::shared_ptr<Analytics> analytics;
  std::shared_ptr<PushMessages> push;
  std::shared_ptr<DynamicLinks> links;
  std::shared_ptr<Attribution> attribution;
  std::function<std::shared_ptr<RewardedVideo>(const std::string& placement)> makeRewardedVideo;
  std::function<std::shared_ptr<WebView>()> makeWebView;
};

// The current services; main thread only, except for `crashes`, which any thread may use.
Services& AppServices();

// Replaces services by those that a Linux machine offers.
void UseLinuxServices(Services& services);

}  // namespace engine
