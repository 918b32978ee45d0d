// The outside world as the client sees it: one set, looked up where it is needed. Tests put stand-ins into it, see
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

// A new set has a service for everything, but none that reaches the outside.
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

// The set in use. Main thread only, except that any thread may report to `crashes`.
Services& AppServices();

// Puts what a Linux machine offers into the set.
void UseLinuxServices(Services& services);

}  // namespace engine
