// Tests of layouts with rows, columns and the theme. Letters are half as wide as the font size: 15 units in "body".

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/simulation/inspection.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "support/temporary_folder.h"

namespace box_test {

struct Card : engine::Component {
  engine::Ref<engine::Image> a{this, "a"}, b{this, "b"};
  engine::Ref<engine::Text> text{this, "text", engine::Optional};
  engine::Ref<engine::Button> button{this, "button", engine::Optional, engine::LaidOut{"null"}};
};
struct Broken : engine::Component {};

namespace shop {
struct ItemView : engine::Component {};
struct Shelf : engine::Component {};
}  // namespace shop
namespace bag {
struct ItemView : engine::Component {};
}  // namespace bag

namespace {

using namespace engine;
using testing::HasSubstr;

class Boxes : public testing::Test {
 protected:
  // Creates a card of 600 by 300 in the lower left corner of the screen, unless `keys` overrides that.
  Card& Make(const std::string& keys) {
    const Layout frame = Layout::Parse(R"({ "@at": "LowerLeft", "@size": [600, 300], "@gap": 10 })");
    Card& card = Build<Card>({.layout = Layout::Parse("{" + keys + "}").Over(frame)});
    loop.Step();
    return card;
  }
  static Rect PlaceOf(const Component& part) {
    const auto corners = RectTransform::Of(part.Object()).WorldCorners();
    return Rect::Between(corners[0], corners[2]);
  }
  std::string ErrorOf(const std::string& keys) {
    try {
      Make(keys);
    } catch (const FormatError& error) {
      return error.what();
    }
    return "";
  }

  FrameLoop loop;
};

TEST_F(Boxes, ArrangeTheirChildren) {
  const struct {
    const char* keys;
    Rect a, b;
  } cases[] = {
      {R"("@row": [{ "@part": "b", "@width": 90 }, { "@part": "a", "@grow": 1 }])",
       {100, 0, 500, 300},
       {0, 0, 90, 300}},
      {R"("@padding": [15, 50], "@row": [{ "@part": "a", "@grow": 3 }, { "@part": "b", "@grow": 1 }])",
       {15, 50, 420, 200},
       {445, 50, 140, 200}},
      {R"("@justify": "End", "@column": [{ "@part": "a", "@size": 40 }, { "@part": "b", "@size": 20, "@self": "Start" }])",
       {280, 30, 40, 40},
       {0, 0, 20, 20}},
      {R"("@columns": 2, "@grid": [{ "@part": "a", "@height": 50 }, { "@height": 70 }, { "@part": "b", "@height": 20 }])",
       {0, 240, 295, 50},
       {0, 200, 295, 20}},
      {R"("@padding": 20, "@stack": ["a", { "@part": "b", "@at": "UpperRight", "@margin": 5, "@size": 30 }])",
       {20, 20, 560, 260},
       {565, 265, 30, 30}},
      {R"("@column": [{ "@grow": 1, "@row": [{ "@style": "spacer" }, { "@part": "b", "@size": "icon" }] },
                      { "@part": "a", "@height": 90 }])",
       {0, 0, 600, 90},
       {512, 156, 88, 88}},
  };
  for (const auto& c : cases) {
    const Card& card = Make(std::string(R"("text": null, )") + c.keys);
    EXPECT_EQ(PlaceOf(*card.a), c.a) << c.keys;
    EXPECT_EQ(PlaceOf(*card.b), c.b) << c.keys;
  }
}

TEST_F(Boxes, FollowChangedTextsAndHiddenParts) {
  Card& card = Make(R"("@size": null, "@width": 300, "@column": [{ "@row": [{ "@part": "a", "@size": 20 }, "text"] },
                                                              { "@part": "b", "@height": 50 }])");
  card.text->SetText("short");
  loop.Step();
  EXPECT_EQ(PlaceOf(card).height, 30 + 10 + 50);
  card.text->SetText("too long for the rest of one row");
  loop.Step();
  EXPECT_EQ(PlaceOf(card).height, 60 + 10 + 50);
  card.b->Object().SetActive(false);
  loop.Step();
  EXPECT_EQ(PlaceOf(card).height, 60);
}

TEST_F(Boxes, OnlyControlsCatchTouches) {
  Card& card =
      Make(R"("@plate": { "color": "panel" }, "@row": [{ "@part": "button", "@style": "primary", "term": "OK" },
                       { "@grow": 1, "@stack": ["a", "text"] }])");
  EXPECT_EQ(HitTest({150, 150}), &card.button->TargetGraphic());
  EXPECT_EQ(card.button->TargetGraphic().Color(), ThemeColor("accent"));
  EXPECT_EQ(card.button->Object().GetInChildren<Text>()->String(), "OK");
  EXPECT_EQ(HitTest({450, 150}), nullptr);
}

TEST_F(Boxes, UnknownKeysAreReported) {
  const std::pair<const char*, const char*> cases[] = {
      {R"("@colum": [])", "@colum"},
      {R"("@row": ["c"])", "'c'"},
      {R"("@row": [{ "colour": "text" }])", "colour"},
      {R"("text": { "style": { "sise": 3 } })", "sise"},
      {R"("text": { "@style": "headline" })", "headline"},
      {R"("a": { "color": "pink" })", "pink"},
      {R"("a": { "@rect": { "sizes": [1, 1] } })", "sizes"},
      {R"("@row": [{ "@part": "a", "@row": ["a"] }])", "inside itself"},
  };
  for (const auto& [keys, named] : cases) EXPECT_THAT(ErrorOf(keys), HasSubstr(named)) << keys;
}

TEST_F(Boxes, InvalidFileFailsEachTime) {
  const support::TemporaryFolder folder;
  const auto data = std::exchange(AppFolders().data, AppFolders().persistent);
  ReplaceFile(AppFolders().Resources() / "Layouts/box_test/Broken.json", R"({ "@row": [ })");
  EXPECT_THROW(Build<Broken>(), FormatError);
  EXPECT_THROW(Build<Broken>(), FormatError);
  AppFolders().data = data;
}

TEST_F(Boxes, TwoFeaturesMayShareAClassName) {
  RegisterComponents<shop::ItemView, bag::ItemView>();
  const auto holding = [](const std::string& type) {
    return BuildOptions{.layout = Layout::Parse(R"({ "@children": [{ "@type": ")" + type + R"(" }] })")};
  };
  EXPECT_TRUE(Build<shop::Shelf>(holding("ItemView")).Object().GetInChildren<shop::ItemView>());
  EXPECT_TRUE(Build<shop::Shelf>(holding("box_test/bag/ItemView")).Object().GetInChildren<bag::ItemView>());
  EXPECT_THROW(Build<SceneObject>(holding("ItemView")), FormatError);
}

TEST_F(Boxes, InspectionFindsLayoutFaults) {
  const std::pair<const char*, const char*> cases[] = {
      {R"("@row": [{ "@part": "text", "@size": [60, 30], "text": "two words" }])", "leaves its rectangle"},
      {R"("@row": [{ "@part": "text", "@size": [60, 90], "text": "two words" }])", "is cut in two"},
      {R"("@row": [{ "@part": "text", "@size": [60, 90], "text": "  words" }])", "is cut in two"},
      {R"("@column": ["b", "text", { "@part": "a", "@height": 400 }])", "leaves its row or column"},
      {R"("@row": [{ "@part": "text", "@at": "MiddleLeft", "@offset": -50, "text": "out" }])", "leaves the screen"},
      {R"("@row": [{ "@part": "text", "@size": [300, 90], "text": "<i>so</i>" }])", "shows its tags"},
      {R"("@row": [{ "@part": "b", "@name": "blank", "@size": 40 }])", "shows no picture"},
      {R"("@row": [], "a": null)", "Card.a is missing"},
      {R"("@row": ["button", { "@style": "veil" }], "button": {})", "No touch reaches"},
      {R"("@row": [{ "@style": "scrollingRail", "content": { "@column": [{ "@style": "spacer", "@height": 50 },
          { "@part": "button", "@at": "UpperLeft", "@offset": [0, -900], "@size": 50 }] } }], "button": {})",
       "can't be scrolled into view"},
  };
  for (const auto& [keys, fault] : cases) {
    Card& made = Make(keys);
    if (made.a) made.a->SetColor(kBlack);
    if (made.b->Object().Name() != "blank") made.b->SetColor(kBlack);
    SceneObject& card = made.Object();
    auto faults = simulation::LayoutFaults(card);
    std::ranges::copy(simulation::TouchFaults(card), std::back_inserter(faults));
    EXPECT_THAT(faults, testing::ElementsAre(HasSubstr(fault))) << keys;
    card.Destroy();
  }
}

TEST_F(Boxes, InspectionFindsIdleButtons) {
  Card& card = Make(R"("@row": ["button"], "button": { "@size": 50 })");
  EXPECT_THAT(simulation::IdleButtons(card.Object()), testing::ElementsAre(HasSubstr("does nothing")));
  card.Subscriptions() << card.button->ObserveClick().Subscribe([](auto) {});
  EXPECT_THAT(simulation::IdleButtons(card.Object()), testing::IsEmpty());
}

}  // namespace
}  // namespace box_test
