#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/text/localization.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "support/pointer.h"
#include "ui/buttons/badge_view.h"
#include "ui/layout_components.h"
#include "ui/tabs/general_tab_group.h"
#include "ui/tabs/tab_button_view.h"
#include "ui/tabs/tab_group.h"

namespace ui {
namespace {

using engine::Part;
using testing::ElementsAre;

struct Tabs : testing::Test {
  Tabs() { RegisterLayoutComponents(); }

  TabButtonGroup& MakeGroup() {
    return engine::Build<TabButtonGroup>(
        {.layout = engine::Layout::Parse(R"({ "tabContainer": { "@area": [0, 0, 1, 1], "@column": [] } })")});
  }
  static bool LooksSelected(const TabButtonView& tab) {
    return Part<engine::SceneObject>(tab, "selectOn").IsActive() &&
           !Part<engine::SceneObject>(tab, "selectOff").IsActive();
  }

  engine::FrameLoop loop;
  const engine::TextsInTest texts;
};

TEST_F(Tabs, RepresentValues) {
  auto& group = MakeGroup();
  GeneralTabGroup<int> numbers(group);
  std::vector<int> heard;
  const auto listening = numbers.ObserveTabChanged().Subscribe([&](int number) { heard.push_back(number); });
  const std::vector<TabNodePtr> nodes = {numbers.CreateTabNode(7, "seven"), numbers.CreateTabNode(8, "eight")};
  numbers.Setup(nodes);
  loop.Step();
  support::Press(Part<engine::Button>(*group.FindView(nodes[1]), "buttonTab").Object());
  numbers.SelectAt(1);
  numbers.SelectAt(2);
  EXPECT_THAT(heard, ElementsAre(0, 7, 8));
  EXPECT_TRUE(LooksSelected(*group.FindView(nodes[1])));
  EXPECT_FALSE(LooksSelected(*group.FindView(nodes[0])));

  nodes[0]->tabName = "more";
  nodes[0]->isShowBadge = true;
  EXPECT_EQ(Part<engine::Text>(*group.FindView(nodes[0]), "textTabNameOff").String(), "more");
  EXPECT_TRUE(Part<BadgeView>(*group.FindView(nodes[0]), "badge").IsShow());
  listening.Dispose();
}

TEST_F(Tabs, AnimateTheirSelection) {
  auto& group = MakeGroup();
  const auto first = std::make_shared<TabButtonGroupNode>("first"),
             other = std::make_shared<TabButtonGroupNode>("other");
  group.Setup({first, other});
  loop.Step();
  const auto sizeOf = [&](const TabNodePtr& node) {
    return Part<engine::SceneObject>(*group.FindView(node), "selectOn").Transform().LocalScale().x;
  };
  for (const auto& node : {first, other, first}) {
    group.SelectNode(node);
    loop.Step(0.05);
    EXPECT_LT(sizeOf(node), 1);
  }
  loop.Step(1);
  EXPECT_EQ(sizeOf(first), 1);
}

TEST_F(Tabs, ObserverMayReplaceTheTabs) {
  auto& group = MakeGroup();
  const auto first = std::make_shared<TabButtonGroupNode>("first"),
             other = std::make_shared<TabButtonGroupNode>("other");
  const auto listening = first->onSelect.Subscribe([&](auto) { group.Setup({other}); });
  group.Setup({first});
  group.SelectNode(first);
  EXPECT_EQ(group.FindView(first), nullptr);
  group.SelectNode(other);
  EXPECT_TRUE(LooksSelected(*group.FindView(other)));
  listening.Dispose();
}

struct LongColumn : engine::Component {
  engine::Ref<TabButtonGroup> tabs{this, "tabs"};
};

TEST_F(Tabs, SelectedTabIsScrolledIntoView) {
  auto& column = engine::Build<LongColumn>({.layout = engine::Layout::Parse(R"({
    "@at": "LowerLeft", "@size": [320, 400],
    "@row": [ { "@style": "scrollingRail", "content": { "@column": [ { "@part": "tabs", "tabContainer": { "@style": "rail" } } ] } } ]
  })")});
  std::vector<TabNodePtr> nodes;
  for (int i = 0; i < 20; ++i) nodes.push_back(std::make_shared<TabButtonGroupNode>(std::to_string(i)));
  column.tabs->Setup(nodes);
  for (const size_t index : {19, 0, 10}) {
    column.tabs->SelectNode(index);
    loop.Step();
    auto& tab = Part<engine::Button>(*column.tabs->FindView(nodes[index]), "buttonTab").Object();
    EXPECT_TRUE(engine::simulation::FindTouchablePoint(tab)) << index;
  }
}

TEST_F(Tabs, ShowOnePageAtATime) {
  auto& pages = engine::Build<TabGroup>({.layout = engine::Layout::Parse(R"({ "contentSources": 2 })")});
  loop.Step();
  const auto shown = [&] {
    return std::vector{Part<engine::SceneObject>(pages, "contentSources/0/body").IsActive(),
                       Part<engine::SceneObject>(pages, "contentSources/1/body").IsActive()};
  };
  EXPECT_THAT(shown(), ElementsAre(true, false));
  pages.SelectTab(1);
  EXPECT_THAT(shown(), ElementsAre(false, true));

  // Another page stays hidden until it is selected.
  auto& page = engine::SceneObject::Make("page", &pages.Object());
  pages.Add("page", page);
  EXPECT_THAT(shown(), ElementsAre(false, true));
  EXPECT_FALSE(page.IsActive());
  pages.SelectTab(2);
  EXPECT_THAT(shown(), ElementsAre(false, false));
  EXPECT_TRUE(page.IsActive());
}

}  // namespace
}  // namespace ui
