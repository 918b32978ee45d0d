#include "ui/lists/scroll_view.h"

#include <gmock/gmock.h>

#include <numeric>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "support/pointer.h"
#include "ui/lists/row_wheel.h"
#include "ui/lists/scroll_list_controller.h"

namespace ui {
namespace {

using engine::RectTransform;
using engine::SceneObject;
using testing::ElementsAre;

// A list row with a number and a button.
struct Row : engine::Component {
  void Show(int value) { number->SetText(std::to_string(value)); }
  engine::Ref<engine::Text> number{this, "number"};
  engine::Ref<engine::Button> choose{this, "choose"};
};

class ScrollViews : public testing::Test {
 protected:
  // The view is 600 long and 400 wide.
  template <class TList>
  TList& Make(const char* layout) {
    auto& list = engine::Build<TList>({.layout = engine::Layout::Parse(layout)});
    list.Area().Viewport()->SetPlace(
        {.sizeDelta = std::is_same_v<TList, VerticalScrollView> ? glm::vec2(400, 600) : glm::vec2(600, 400)});
    list.template UseCells<Row>();
    return list;
  }
  ScrollView::CellCallback Note() {
    return [this](SceneObject& cell, int index) { shown[&cell] = index; };
  }
  static glm::vec2 PlaceOf(SceneObject& cell) { return RectTransform::Of(cell).AnchoredPosition(); }
  static SceneObject& Cell(ScrollView& list, size_t slot) { return list.Area().Content()->Object().ChildAt(slot); }
  void ScrollTo(ScrollView& list, glm::vec2 position) {
    list.Area().Content()->SetAnchoredPosition(position);
    loop.Step();
  }

  engine::FrameLoop loop;
  std::map<SceneObject*, int> shown;
};

constexpr const char* kTwoColumns = R"({ "cellWidth": 180, "cellHeight": 120, "constraintCount": 2 })";

TEST_F(ScrollViews, ReuseCellsThatAreOutOfView) {
  auto& list = Make<VerticalScrollView>(kTwoColumns);
  std::vector<std::pair<int, int>> moves;
  list.ResetList(25, Note());
  list.SetOnUpdateCell([&](int before, int after) { moves.emplace_back(before, after); });
  EXPECT_EQ(shown.size(), 10u);
  EXPECT_EQ(list.Area().Content()->Size(), glm::vec2(400, 12 * 40 + 13 * 120));
  loop.Step();

  SceneObject &first = Cell(list, 0), &sixth = Cell(list, 5);
  ScrollTo(list, {0, 160});
  EXPECT_TRUE(moves.empty());
  ScrollTo(list, {0, 161});
  EXPECT_THAT(moves, ElementsAre(std::pair(0, 10), std::pair(1, 11)));
  EXPECT_FLOAT_EQ(PlaceOf(first).y, -800);
  EXPECT_NEAR(PlaceOf(first).x, 40 / 3.f, 1e-3);

  // The last row has a single item. The second cell keeps its place, and must be correct after scrolling back.
  for (float to = 200; to <= 2040 - 600; to += 100) ScrollTo(list, {0, to});
  EXPECT_EQ(shown[&Cell(list, 4)], 24);
  EXPECT_EQ(shown[&sixth], 15);
  moves.clear();
  ScrollTo(list, {0, 7 * 160 - 1});
  EXPECT_THAT(moves, ElementsAre(std::pair(22, 12), std::pair(23, 13), std::pair(24, 14)));
}

TEST_F(ScrollViews, ScrollFarWithoutFillingSkippedItems) {
  auto& list = Make<HorizontalScrollView>(R"({ "cellWidth": 60 })");
  int fills = 0;
  list.ResetList(10000, [&](SceneObject&, int) { ++fills; });
  const size_t cells = list.Area().Content()->Object().ChildCount();
  EXPECT_EQ(cells, 8u);
  list.MoveToTargetIndex(5000);
  EXPECT_EQ(list.GetContentPosition(), glm::vec2(-(5000 * 100 - 250), 0));
  EXPECT_LE(fills, 16);
  list.MoveToTargetIndex(9999);
  EXPECT_EQ(list.GetContentPosition(), glm::vec2(-(9999 * 100 + 60 - 600), 0));
  EXPECT_EQ(list.Area().Content()->Object().ChildCount(), cells);

  const engine::LogCapture log;
  list.MoveToTargetIndex(10000);
  EXPECT_TRUE(log.Contains("index out of range. 10000/9999."));
  list.MoveToTargetIndex(-1);
  EXPECT_EQ(list.GetContentPosition(), glm::vec2(0, 0));
}

TEST_F(ScrollViews, RowWheelSelectsTheMiddleRow) {
  auto& list = Make<VerticalScrollView>(R"({ "cellHeight": 60, "startPadding": 250, "endPadding": 290 })");
  list.ResetList(20, {});
  auto& wheel = list.Object().Add<RowWheel>();
  std::vector<int> chosen;
  rx::SerialDisposable watch;
  watch = wheel.ObserveChosen().Subscribe([&](int row) { chosen.push_back(row); });
  const auto rest = [&] {
    for (int frame = 0; frame < 100; ++frame) loop.Step();
    return list.GetContentPosition().y;
  };
  wheel.Connect(list, 5);
  EXPECT_EQ(rest(), 500);
  ScrollTo(list, {0, 670});
  EXPECT_EQ(rest(), 700);
  list.Area().SetVelocity({0, 3000});
  wheel.MoveTo(0);
  EXPECT_EQ(rest(), 0) << "the list no longer turns";
  EXPECT_THAT(chosen, ElementsAre(7));
}

TEST_F(ScrollViews, KeepOrReplaceTheirCells) {
  auto& list = Make<VerticalScrollView>("{}");
  SceneObject& ready = SceneObject::Make("ready");
  list.AddCells({&ready});
  std::vector<SceneObject*> created;
  const auto create = [&](SceneObject& cell, int) { created.push_back(&cell); };
  list.ResetList(3, {}, create, true);
  const auto first = created;
  EXPECT_EQ(first.at(0), &ready);
  list.ResetList(2, {}, create, true);
  EXPECT_THAT(created, ElementsAre(first[0], first[1], first[2], first[0], first[1]));
  EXPECT_FALSE(first[2]->IsActive());
  list.ResetList(1, {}, create);
  EXPECT_TRUE(first[0]->IsDestroyed());
  EXPECT_TRUE(created.back()->IsActive());
}

TEST_F(ScrollViews, FillTheAvailableSpace) {
  auto& list = Make<VerticalScrollView>("{}");
  std::set<int> held;  // the items for which the owner holds resources
  list.SetOnUpdateCell([&](int before, int) { held.erase(before); });
  int created = 0;
  list.ResetList(100, [&](SceneObject&, int index) { held.insert(index); }, [&](SceneObject&, int) { ++created; });
  ScrollTo(list, {0, 1000});
  list.Area().Viewport()->SetHeight(1200);
  loop.Step();
  EXPECT_EQ(created, 12);
  EXPECT_EQ(list.GetContentPosition().y, 1000);
  EXPECT_EQ(held.size(), 12u);
  EXPECT_EQ(*held.begin(), 8);

  list.Area().Viewport()->SetHeight(300);
  loop.Step();
  const auto cells = list.Area().Content()->Object().Children();
  EXPECT_EQ(std::ranges::count_if(cells, &SceneObject::IsActive), 4);
}

TEST_F(ScrollViews, UseCellsOfTheLayout) {
  engine::RegisterComponents<Row>();
  auto& list = Make<VerticalScrollView>(R"({ "element": { "@type": "Row", "number": { "text": "new" } } })");
  list.ResetList(1, {});
  EXPECT_EQ(Cell(list, 0).Get<Row>()->number->String(), "new");

  const engine::LogCapture log;
  engine::Build<VerticalScrollView>().ResetList(1, {});
  EXPECT_TRUE(log.Contains("`createPrefab` is null."));
}

class ScrollListControllers : public ScrollViews {
 protected:
  ScrollListControllers() { loop.Step(); }

  using Controller = ScrollListController<Row, int>;
  static std::vector<int> Numbers(int count) {
    std::vector<int> numbers(static_cast<size_t>(count));
    std::iota(numbers.begin(), numbers.end(), 1000);
    return numbers;
  }
  void SetList(int count, bool scrollReset = false) {
    rows.Clear();
    controller.SetList(
        Numbers(count), [](Row& row, int number) { row.Show(number); },
        [this](Row& row, int) {
          rows << row.choose->ObserveClick().Subscribe([this, &row](auto) { chosen = controller.GetPair(row)->model; });
        },
        scrollReset);
  }

  VerticalScrollView& list = Make<VerticalScrollView>("{}");
  Controller controller{list};
  rx::CompositeDisposable rows;
  int chosen = 0;
};

TEST_F(ScrollListControllers, FindTheRecordOfAReusedRow) {
  SetList(100);
  controller.MoveToTargetIndex(50);
  loop.Step();
  EXPECT_LE(controller.GetPairs().size(), 8u);
  support::Press("Cell2/choose");
  EXPECT_EQ(support::FindVisible("Cell2").Get<Row>()->number->String(), std::to_string(chosen));
  EXPECT_GT(chosen, 1040);
}

TEST_F(ScrollListControllers, KeepTheScrollPosition) {
  SetList(100);
  ScrollTo(list, {0, 3000});
  SetList(90);
  EXPECT_EQ(list.GetContentPosition().y, 3000);
  list.Area().SetVelocity({0, 500});
  SetList(90);
  EXPECT_EQ(list.Area().Velocity().y, 500) << "it glides on";
  SetList(90, true);
  EXPECT_EQ(list.GetContentPosition().y, 0);
  ScrollTo(list, {0, 3000});
  SetList(2);  // all of them are visible
  EXPECT_EQ(list.GetContentPosition().y, 0);
  controller.ClearList();
  EXPECT_TRUE(controller.GetPairs().empty());
  EXPECT_FALSE(Cell(list, 0).IsActive());
}

}  // namespace
}  // namespace ui
