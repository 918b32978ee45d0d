#include "features/common/unlocks/lock_view.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/text/localization.h"
#include "engine/ui/button.h"
#include "ui/layout_components.h"

namespace common {
namespace {

struct LevelLock : ILock {
  bool IsUnlocked() const override { return isOpen; }
  bool isOpen = false;
};

TEST(LockView, OpensWithItsLock) {
  engine::FrameLoop loop;
  const engine::TextsInTest texts;
  ui::RegisterLayoutComponents();
  auto& view = engine::Build<LockView>();
  const auto isVeiled = [&view] { return view.Button().Object().IsActive(); };
  const auto lock = std::make_shared<LevelLock>();
  view.SetLock(lock);
  EXPECT_TRUE(isVeiled());
  lock->isOpen = true;
  view.SetLock(lock);
  EXPECT_FALSE(isVeiled());
  lock->isOpen = false;
  view.SetLock(lock);
  EXPECT_TRUE(isVeiled());
}

}  // namespace
}  // namespace common
