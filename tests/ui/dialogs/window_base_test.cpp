#include "ui/dialogs/window_base.h"

#include "scene/back_key_event.h"
#include "support/pointer.h"
#include "ui/resident_view.h"
#include "ui/window_test.h"

namespace ui {
namespace {

struct RankListWindow : WindowBase {
  void ShowRanks(int value) { ranks = value; }
  int ranks = 0;
};

class WindowBaseTest : public WindowTest {
 protected:
  engine::Task<> Run(std::function<void(RankListWindow&)> fill) {
    return RunWindow<RankListWindow>(ResidentView<RankListWindow>(), std::move(fill));
  }
  bool IsOver(const engine::Task<>& run) {
    return loop.StepUntil([&] { return run.IsDone(); }, 60) && Shown<RankListWindow>().empty();
  }
};

TEST_F(WindowBaseTest, RunsUntilThePlayerClosesIt) {
  const struct {
    const char* what;
    std::function<void()> leave;
  } ways[] = {
      {"the button", [] { support::Press("buttonToExit"); }},
      {"the back key", scene::BackKeyEvent::Press},
      {"code", [this] { Shown<RankListWindow>().front()->Exit().Forget(); }},
      {"its end", [this] { Shown<RankListWindow>().front()->Close().Forget(); }},
  };
  for (const auto& way : ways) {
    const auto run = Run([](RankListWindow& window) { window.ShowRanks(3); });
    loop.Step();
    ASSERT_EQ(Shown<RankListWindow>().size(), 1u);
    EXPECT_EQ(Shown<RankListWindow>().front()->ranks, 3);
    EXPECT_FALSE(run.IsDone());
    way.leave();
    EXPECT_TRUE(IsOver(run)) << way.what;
  }
}

TEST_F(WindowBaseTest, CancellingTheTaskClosesIt) {
  auto run = Run([](RankListWindow&) {});
  loop.Step();
  run = {};
  loop.Step();
  EXPECT_TRUE(Shown<RankListWindow>().empty());
}

}  // namespace
}  // namespace ui
