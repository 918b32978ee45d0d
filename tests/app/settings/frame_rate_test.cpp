#include "app/settings/frame_rate.h"

#include <gtest/gtest.h>

#include "engine/device/services.h"
#include "support/fake_services.h"

namespace app {
namespace {

// A film can still be playing while the next scene loads.
TEST(FrameRate, PlayersSettingReturnsAfterTheLastGuard) {
  const support::FakeServices services;
  const int& rate = engine::AppServices().screen.targetFrameRate;
  SetFrameRate(30);
  const rx::Guard film = RaiseFrameRate(), loading = RaiseFrameRate();
  EXPECT_EQ(rate, 60);
  film.Dispose();
  EXPECT_EQ(rate, 60);
  SetFrameRate(15);
  loading.Dispose();
  EXPECT_EQ(rate, 15);
}

}  // namespace
}  // namespace app
