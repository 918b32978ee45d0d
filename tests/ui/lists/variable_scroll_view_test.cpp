#include "ui/lists/variable_scroll_view.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "support/expected_error.h"
#include "ui/lists/recycle_prefab.h"

namespace ui {
namespace {

using engine::RectTransform;
using testing::ElementsAre;

// A message whose height is its number.
struct Message : engine::Component {
  void Show(int value) {
    number = value;
    RectTransform::Of(Object()).SetHeight(static_cast<float>(value));
  }
  int number = 0;
};

class VariableScrollViews : public testing::Test {
 protected:
  using Scroll = VariableInfiniteScroll<int, Message>;

  // Creates a list with a height of 300.
  VariableScrollView& Make(const char* layout = "{}") {
    auto& list = engine::Build<VariableScrollView>({.layout = engine::Layout::Parse(layout)});
    list.Area().Viewport()->SetPlace({.sizeDelta = {400, 300}});
    return list;
  }
  // Returns the visible messages from the top: their number and their distance to the view's upper edge.
  std::vector<std::pair<int, float>> Seen(const VariableScrollView& list) {
    loop.Step();
    std::vector<std::pair<int, float>> seen;
    const auto corners = list.Area().Viewport()->WorldCorners();
    for (const auto* message : list.Object().GetAllInChildren<Message>(engine::SceneObject::Which::ActiveOnly)) {
      const auto at = RectTransform::Find(message->Object())->WorldCorners();
      if (at[0].y < corners[1].y - 0.01f && at[1].y > corners[0].y + 0.01f)
        seen.emplace_back(message->number, corners[1].y - at[1].y);
    }
    std::ranges::sort(seen, {}, &std::pair<int, float>::second);
    return seen;
  }

  engine::FrameLoop loop;
};

TEST_F(VariableScrollViews, PlaceItemsByTheirSizes) {
  auto& list = Make(R"({ "spacing": 10 })");
  int updates = 0;
  Scroll scroll(list, [&](Message& message, int number) { message.Show(number), ++updates; });
  scroll.SetData({180, 50, 100, 120, 140, 160, 100, 100});
  loop.Step();  // their sizes are known after this frame
  EXPECT_THAT(Seen(list), ElementsAre(std::pair(180, 0.f), std::pair(50, 190.f), std::pair(100, 250.f)));
  EXPECT_EQ(updates, 6);
  scroll.MovePositionAt(3);
  EXPECT_THAT(Seen(list), ElementsAre(std::pair(120, 0.f), std::pair(140, 130.f), std::pair(160, 280.f)));
  EXPECT_EQ(updates, 8);  // the others kept their content
  EXPECT_EQ(scroll.CurrentIndex(), 2u);

  scroll.RemoveDataAt(3);
  EXPECT_THAT(Seen(list), ElementsAre(std::pair(140, 0.f), std::pair(160, 150.f)));
  EXPECT_THROW(scroll.RemoveDataAt(7), engine::ArgumentOutOfRange);
  scroll.Clear();
  EXPECT_TRUE(Seen(list).empty());
}

TEST_F(VariableScrollViews, InsertingBeforeKeepsThePosition) {
  auto& list = Make();
  Scroll scroll(list, [&](Message& message, int number) { message.Show(number); });
  scroll.SetData({100, 101, 102, 103, 104, 105, 106, 107});
  scroll.MovePositionAt(4);
  const auto before = Seen(list);
  scroll.InsertDataRange(0, {100, 100}, true);
  EXPECT_EQ(Seen(list), before);
}

TEST_F(VariableScrollViews, ReverseListGrowsUpwards) {
  auto& list = Make(R"({ "isReverse": true })");
  Scroll scroll(list, [&](Message& message, int number) { message.Show(number); });
  scroll.SetData({100, 50});
  loop.Step();
  EXPECT_THAT(Seen(list), ElementsAre(std::pair(50, 150.f), std::pair(100, 200.f)));
  scroll.InsertDataRange(2, {120, 140, 160});
  loop.Step();
  scroll.MovePositionAt(1);
  EXPECT_THAT(Seen(list), ElementsAre(std::pair(140, -10.f), std::pair(120, 130.f), std::pair(50, 250.f)));
}

struct Lines : engine::Component {
  engine::Nested<RecyclePrefab<Message>> lines{this, "lines"};
};

TEST_F(VariableScrollViews, ShortListsReuseTheirElements) {
  auto& view = engine::Build<Lines>();
  const auto show = [&](std::vector<int> numbers) {
    view.lines->ForEach(numbers, [](Message& message, int number) {
      if (number == 404) throw engine::InvalidOperation("No line 404.");
      message.number = number;
    });
    std::vector<int> shown;
    for (const auto* message : view.Object().GetAllInChildren<Message>(engine::SceneObject::Which::ActiveOnly))
      shown.push_back(message->number);
    std::erase(numbers, 404);
    EXPECT_EQ(shown, numbers);
  };
  const support::ExpectedError unusable("No line 404.");
  show({1, 404, 2, 3});
  show({4});
  show({5, 6, 7, 8});
  EXPECT_EQ(view.lines->root->ChildCount(), 4u);
}

}  // namespace
}  // namespace ui
