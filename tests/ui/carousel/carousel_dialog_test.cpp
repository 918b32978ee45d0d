#include "scene/back_key_event.h"
#include "support/pointer.h"
#include "ui/carousel/carousel_dialog_view.h"
#include "ui/resident_view.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using CarouselDialog = ClosableDialog<CarouselDialogView>;

class CarouselDialogTest : public WindowTest {
 protected:
  std::shared_ptr<CarouselDialog> Open(size_t count) {
    const auto show = [count](CarouselDialogView& view) {
      return view.Setup(std::vector<assets::AssetPath>(count, assets::AssetPath("page")));
    };
    const auto dialog = CarouselDialog::Builder(ResidentView<CarouselDialogView>(), show).BuildOnWindow();
    Wait(1);
    return dialog;
  }
  bool IsThere(const char* part) const {
    return engine::Part<engine::Button>(*Shown<CarouselDialogView>().front(), part).Object().IsActive();
  }

  const engine::LogCapture log;
};

TEST_F(CarouselDialogTest, ClosesAfterThePlayerHasSeenAllPages) {
  const auto dialog = Open(3);
  for (int page = 0; page < 3; ++page) {
    EXPECT_FALSE(IsThere("closeButton"));
    page == 1 ? support::Press("nextButton") : scene::BackKeyEvent::Press();
    Wait(1);
  }
  EXPECT_TRUE(IsThere("closeButton"));
  EXPECT_FALSE(IsThere("nextButton"));
  scene::BackKeyEvent::Press();
  Wait(1);
  EXPECT_TRUE(dialog->IsDisposed());
}

TEST_F(CarouselDialogTest, QuickTapsChangePages) {
  const auto dialog = Open(2);
  for (int tap = 0; tap < 15 && IsThere("nextButton"); ++tap) {
    support::Press("nextButton");
    Wait(0.1);
  }
  EXPECT_TRUE(IsThere("closeButton"));
}

TEST_F(CarouselDialogTest, SinglePageCanBeClosedAtOnce) {
  const auto dialog = Open(1);
  support::Press("closeButton");
  Wait(1);
  EXPECT_TRUE(dialog->IsDisposed());
}

}  // namespace
}  // namespace ui
