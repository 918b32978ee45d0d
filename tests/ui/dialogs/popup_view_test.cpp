#include "ui/dialogs/popup_view.h"

#include "engine/ui/rect_transform.h"
#include "scene/back_key_event.h"
#include "ui/window_test.h"

namespace ui {
namespace {

TEST(PlacePopup, StaysWithinTheBounds) {
  const std::pair<glm::vec2, glm::vec2> cases[] = {
      {{100, 100}, {100, 100}}, {{700, 300}, {700, 300}}, {{701, 100}, {401, 100}}, {{900, 450}, {600, 250}}};
  for (const auto& [target, corner] : cases) EXPECT_EQ(PlacePopup(target, {300, 200}, {0, 0}, {1000, 500}), corner);
}

using Popups = WindowTest;

TEST_F(Popups, CloseByTheBackKeyAndWithTheirTarget) {
  auto& target = engine::Build<engine::Text>();
  target.Object().SetParent(&window.Object());
  engine::Weak<PopupView> shown;
  const auto keep = [&shown](PopupView& popup) { shown = &popup; };
  ShowPopup<PopupView>(target.Rectangle(), keep).Forget();
  loop.Step();
  ASSERT_TRUE(shown);
  scene::BackKeyEvent::Press();
  EXPECT_FALSE(shown);
  ShowPopup<PopupView>(target.Rectangle(), keep).Forget();
  target.Object().Destroy();
  loop.Step();
  EXPECT_FALSE(shown);
}

}  // namespace
}  // namespace ui
