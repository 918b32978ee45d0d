#include "ui/device_status/network_views.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_object.h"
#include "net/status/reachability.h"
#include "support/fake_services.h"

namespace ui {
namespace {

TEST(ReachabilityView, ShowsTheObjectOfItsState) {
  const support::FakeServices services;
  engine::FrameLoop loop;
  auto& view = engine::Build<ReachabilityView>();
  const auto isShown = [&](const char* part) {
    return engine::Part<engine::SceneObject>(view, part).IsActiveInHierarchy();
  };
  EXPECT_FALSE(isShown("root"));

  const ReachabilityPresenter presenter(view);
  const std::pair<engine::Reachability, const char*> cases[] = {{engine::Reachability::None, "notReachableObject"},
                                                                {engine::Reachability::CarrierNetwork, "carrierObject"},
                                                                {engine::Reachability::LocalNetwork, "lanObject"}};
  for (const auto& [state, shown] : cases) {
    services.device->reachability = state;
    net::Reachability::Update();
    for (const auto& [other, part] : cases) EXPECT_EQ(isShown(part), other == state) << part << " while " << shown;
  }
  EXPECT_TRUE(isShown("root"));
}

}  // namespace
}  // namespace ui
