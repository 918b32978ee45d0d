#include "ui/input_lock/view_blocker.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/canvas.h"

namespace ui {
namespace {

class ViewBlockers : public testing::Test {
 protected:
  static ViewBlockerByCanvasGroup& Make() {
    engine::RegisterComponents<engine::CanvasGroup>();
    return engine::Build<ViewBlockerByCanvasGroup>(
        {.layout = engine::Layout::Parse(R"({ "@components": [{ "@type": "CanvasGroup" }] })")});
  }
  bool IsUsable() {
    loop.Step();
    return group.IsInteractable();
  }

  engine::FrameLoop loop;
  ViewBlockerByCanvasGroup& blocker = Make();
  engine::CanvasGroup& group = *blocker.Object().Get<engine::CanvasGroup>();
};

TEST_F(ViewBlockers, BlockUntilTheLastHandleIsReleased) {
  auto first = blocker.Block(), second = blocker.Block();
  EXPECT_FALSE(group.IsInteractable());
  first.reset();
  EXPECT_FALSE(IsUsable());
  std::thread([&] { second.reset(); }).join();
  EXPECT_TRUE(IsUsable());
}

TEST_F(ViewBlockers, RestoreTheOriginalState) {
  blocker.Block();
  auto again = blocker.Block();  // before the first block has ended
  EXPECT_FALSE(IsUsable());
  again.reset();
  EXPECT_TRUE(IsUsable());

  group.SetInteractable(false);
  blocker.Block();
  EXPECT_FALSE(IsUsable());
  const auto late = blocker.Block();
  blocker.Object().DestroyNow();
}

}  // namespace
}  // namespace ui
