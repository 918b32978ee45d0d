/*
 * Walks the road against fake services, noting where each step arrives, and expects the same
 * places in the same order as Steps() lists them.
 */
#include "road/walk.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "scene/singleton.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace road {
namespace {

TEST(Road, IsWalkedStepByStep) {
  const support::FakeServices services;
  const support::TemporaryFolder folder;
  engine::FrameLoop loop;
  std::vector<std::string> screens, expected;
  Walk(loop, [&](const Step& step) { screens.push_back(step.arrives); });
  for (const Step& step : Steps()) expected.push_back(step.arrives);
  EXPECT_EQ(screens, expected);
  // This state belongs to the process and would otherwise reach later tests.
  scene::Hanger::ResetProcessState();
}

}  // namespace
}  // namespace road
