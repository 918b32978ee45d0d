/*
 * Swaps the application's service table for one of fakes. The constructor moves the current table
 * aside and the destructor puts it back, so nested objects must end in reverse order.
 */
#include "support/fake_services.h"

namespace support {

// Defined here, so that not every test has to compile all fakes.
FakeServices::FakeServices() : previous(std::exchange(engine::AppServices(), engine::Services())) {
  auto& services = engine::AppServices();
  services.device = device;
  services.system = system;
  services.notifications = notifications;
  services.crashes = crashes;
  services.analytics = analytics;
  services.push = push;
  services.links = links;
  services.attribution = attribution;
  // Both factories capture this object, so they must not be called after it is gone.
  services.makeRewardedVideo = [this](const std::string& placement) {
    videos.push_back(std::make_shared<FakeRewardedVideo>());
    videos.back()->placement = placement;
    return videos.back();
  };
  services.makeWebView = [this] { return webViews.emplace_back(std::make_shared<FakeWebView>()); };
}

FakeServices::~FakeServices() { engine::AppServices() = std::move(previous); }

}  // namespace support
