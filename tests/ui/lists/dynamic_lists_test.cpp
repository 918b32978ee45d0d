#include <gmock/gmock.h>

#include "engine/scene/build.h"
#include "engine/ui/text.h"
#include "ui/lists/dynamic_scroll_selector.h"
#include "ui/lists/selector.h"

namespace ui {
namespace {

struct CheckRow : engine::Component {
  engine::Toggle& SelectionToggle() { return *toggle; }
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
  int number = -1;
};

struct CheckList : DynamicScrollSelector<CheckRow, int> {
  rx::Disposable MakeRelation(CheckRow& row, const int& number) override {
    row.number = number;
    ++bound;
    return rx::Disposable([this] { --bound; });
  }
  int bound = 0;
};

struct NumberOption : SelectorOption<int> {
  void Show(const int&) override {}
  void Mark(bool value) override { isMarked = value; }
  bool isMarked = false;
};
struct NumberSelector : Selector<NumberOption, int> {};

struct DynamicLists : testing::Test {
  void Settle() {
    for (int frame = 0; frame < 4; ++frame) loop.Step();
  }
  void Fill(int count) {
    for (int number = 0; number < count; ++number) items.emplace_back(list.Add())->Connect(number);
    Settle();
  }
  std::vector<CheckRow*> Rows() { return list.Object().GetAllInChildren<CheckRow>(kActive); }
  std::vector<int> Numbers() {
    std::vector<int> numbers;
    for (const CheckRow* row : Rows()) numbers.push_back(row->number);
    return numbers;
  }

  static constexpr auto kActive = engine::SceneObject::Which::ActiveOnly;
  engine::FrameLoop loop;
  CheckList& list = engine::Build<CheckList>();
  std::vector<CheckList::ItemPtr> items;
  rx::CompositeDisposable subscriptions;
};

TEST_F(DynamicLists, SeveralChangesCauseOneUpdate) {
  std::vector<int> counts;
  subscriptions << list.ObserveStrictNumberOfItems().Subscribe([&](int count) { counts.push_back(count); });
  Fill(500);
  list.Remove(items[0]->Id());
  list.Remove(items[0]->Id());
  Settle();
  EXPECT_THAT(counts, testing::ElementsAre(0, 500, 499));
  EXPECT_LT(Rows().size(), 30u);
  EXPECT_EQ(list.bound, static_cast<int>(Rows().size()));
}

TEST_F(DynamicLists, FilterFollowsNewModels) {
  list.SetFilter([](int number) { return number % 2 == 1; });
  Fill(3);
  EXPECT_THAT(Numbers(), testing::ElementsAre(1));
  items[0]->Connect(7);
  list.Add();
  Settle();
  EXPECT_THAT(Numbers(), testing::ElementsAre(7, 1));
}

TEST_F(DynamicLists, SelectionBelongsToItems) {
  std::vector<ListItemId> selected;
  subscriptions << list.ObserveSelectedItems().Subscribe([&](const auto& ids) { selected = ids; });
  Fill(200);
  items[199]->isSelected = true;
  Rows()[0]->toggle->SetOn(true);
  engine::Part<ScrollView>(list, "scrollView").MoveToTargetIndex(199);
  Settle();
  for (const CheckRow* row : Rows()) EXPECT_EQ(row->toggle->IsOn(), row->number == 199) << row->number;
  EXPECT_THAT(selected, testing::ElementsAre(items[0]->Id(), items[199]->Id()));
  list.Remove(items[0]->Id());
  Settle();
  EXPECT_THAT(selected, testing::ElementsAre(items[199]->Id()));
}

TEST_F(DynamicLists, SelectorComparesModelsByIdentity) {
  auto& selector = engine::Build<NumberSelector>();
  const auto first = std::make_shared<const int>(5), second = std::make_shared<const int>(5);
  const auto models = selector.SetModels({first, second});
  std::vector<std::shared_ptr<const int>> heard;
  subscriptions << models->ObserveSelected().Subscribe([&](const auto& model) { heard.push_back(model); });
  Settle();
  const auto options = selector.Object().GetAllInChildren<NumberOption>(kActive);
  ASSERT_EQ(options.size(), 2u);
  for (int click = 0; click < 2; ++click) engine::Part<engine::Button>(*options[1], "clickListener").Click();
  models->ResetSelection();
  EXPECT_FALSE(options[0]->isMarked);
  EXPECT_TRUE(options[1]->isMarked);
  models->Select(second);
  EXPECT_THAT(heard, testing::ElementsAre(second, second));
}

}  // namespace
}  // namespace ui
