/*
 * Sets up the services with the plain base classes, so that no pointer or factory is empty before
 * a real one replaces it. The includes supply the complete types that make_shared needs, as the
 * header merely declares them.
 */
#include "engine/device/services.h"

#include "engine/device/attribution.h"
#include "engine/device/cloud_services.h"
#include "engine/device/device.h"
#include "engine/device/local_notifications.h"
#include "engine/device/operating_system.h"
#include "engine/device/rewarded_video.h"
#include "engine/device/web_view.h"

namespace engine {

Services::Services()
    : device(std::make_shared<Device>()),
      system(std::make_shared<OperatingSystem>()),
      notifications(std::make_shared<LocalNotifications>()),
      crashes(std::make_shared<CrashReporter>()),
      analytics(std::make_shared<Analytics>()),
      push(std::make_shared<PushMessages>()),
      links(std::make_shared<DynamicLinks>()),
      attribution(std::make_shared<Attribution>()),
      makeRewardedVideo([](const std::string&) { return std::make_shared<RewardedVideo>(); }),
      makeWebView([] { return std::make_shared<WebView>(); }) {}

Services& AppServices() {
  // Built on the first call; later calls return the same set.
  static Services services;
  return services;
}

}  // namespace engine
