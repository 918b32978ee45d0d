// Builds a screen without a layout file and touches it like a player.

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "support/pointer.h"

namespace engine {
namespace {

struct Row : Block {
  Ref<Button> choose{this, "choose"};
  Ref<Text> name{this, "name"};
};

// The declarations are the whole description of the screen: Build creates the objects from them,
// and their names form the paths used for pressing, such as "rows.0.choose" or "footer/buy".
class ShopView : public Component {
 public:
  Ref<Text> title{this, "title"};
  Blocks<Row> rows{this, "rows", 3};
  Ref<CanvasGroup> footer{this, "footer"};
  Ref<Button> buy{this, "buy", Under{"footer"}};
  Ref<Image> frame{this, "frame"};
};

// The observable is taken by value, so the coroutine keeps its own copy while it is suspended.
Task<int> BuyAfterConfirming(rx::Observable<rx::Unit> decided) {
  co_await FirstOf(decided);
  co_await NextFrame();
  co_return 1;
}

TEST(Screen, BuiltFromDeclarationsIsClickedByName) {
  FrameLoop loop;
  ShopView& view = Build<ShopView>();
  int chosen = 0;
  // Each row adds its own bit, so presses on rows 0 and 2 give 1 + 4 = 5. The index is captured by
  // value because it changes with the loop.
  for (size_t i = 0; i < view.rows.size(); ++i)
    view.Subscriptions() << view.rows[i].choose->ObserveClick().Subscribe([&, i](auto) { chosen += 1 << i; });
  auto bought = BuyAfterConfirming(view.buy->ObserveClick());

  support::Press("rows.0.choose");
  support::Press("rows.2.choose");
  EXPECT_EQ(chosen, 5);
  EXPECT_FALSE(bought.IsDone());
  support::Press("footer/buy");
  // Gives the task the frame that it awaits after the click.
  loop.Step();
  ASSERT_TRUE(bought.IsDone());
  EXPECT_EQ(bought.Get(), 1);

  view.Object().Destroy();
  loop.Step();
  // Destroying the view must also take its graphics out of the drawing order.
  EXPECT_TRUE(DrawingOrder().empty());
}

}  // namespace
}  // namespace engine
