/*
 * Checks how the fields of a component, each constructed with its owner and a name, get their
 * parts. Build creates a component with its default parts, a plain Add leaves the fields empty,
 * and Instantiate copies a tree and points inner references at the copy. Carousel declares many
 * kinds of field, Row looks into its parents, and Gallery nests both in lists.
 */
#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Clickable {
  virtual ~Clickable() = default;
  virtual int Clicks() const = 0;
};

class TestButton : public Button, public Clickable {
 public:
  int Clicks() const override { return clicks; }
  Setting<int> clicks{this, "clicks", 1};
};

class Row : public Component {
 public:
  Ref<TestButton> open{this, "open"};
  // Looked up among the parents and not created, so it depends on where the row is put; in a
  // Gallery it is the gallery.
  Ref<Component> list{this, "list", InParents};
  Template<Row> more{this, "more"};  // may refer to its own class, as it is only built on demand
};

struct Indicator : Block {
  Ref<TestButton> button{this, "button"};
  Setting<float> delay{this, "delay", 0.5f};
};

class Carousel : public Component {
 public:
  Ref<SceneObject> content{this, "content"};
  // Clickable is abstract, so MadeAs names the class to create. Under places the button inside
  // content, not directly below the carousel.
  Ref<Clickable> close{this, "close", MadeAs<TestButton>(), Under{"content"}};
  Ref<TestButton> note{this, "note", Optional};
  RefList<TestButton> tabs{this, "tabs", 3};
  // Takes the second tab and creates no object; place does the same but holds the tab's object.
  Ref<TestButton> chosen{this, "chosen", SameAs{"tabs/1"}};
  Ref<SceneObject> place{this, "place", SameAs{"tabs/1"}};
  Blocks<Indicator> indicators{this, "indicators", 2};
  Template<Row> row{this, "row"};
  Setting<std::string> title{this, "title", "none"};
};

class Gallery : public Component {
 public:
  RefList<Carousel> carousels{this, "carousels", 4};
  RefList<Row> rows{this, "rows", 2};
};

class Fields : public testing::Test {
 protected:
  FrameLoop loop;
};

}  // namespace

TEST_F(Fields, CreateTheirDefaultsInOrder) {
  const Carousel& view = Build<Carousel>();
  std::vector<std::string> names;
  for (const SceneObject* const child : view.Object().Children()) names.push_back(child->Name());
  // Names follow the order of declaration. Absent are close, which is under content, chosen and
  // place, which are a tab, and the template row. Blocks have no object, so their buttons are
  // direct children named by path.
  EXPECT_THAT(names, ElementsAre("content", "note", "tabs.0", "tabs.1", "tabs.2", "indicators.0.button",
                                 "indicators.1.button"));
  EXPECT_EQ(view.close->Clicks(), 1);
  EXPECT_EQ(dynamic_cast<Component&>(*view.close).Object().Path(), "Carousel/content/close");
  EXPECT_EQ(view.chosen.Get(), view.tabs[1].Get());
  EXPECT_EQ(view.place.Get(), &view.chosen->Object());
  EXPECT_EQ(FindPart(view, "indicators/1/button"), view.indicators[1].button.Get());
  EXPECT_EQ(FindPart(view, "indicators/2/button"), nullptr);
  EXPECT_THAT(MissingParts(view.Object()), IsEmpty());
}

TEST_F(Fields, EachPartOfAListIsComplete) {
  size_t built = 0;
  const auto counting = ObserveNewButtons().Subscribe([&](Button*) { ++built; });
  const Gallery& gallery = Build<Gallery>({.layout = Layout::Parse(R"({
    "carousels": [ { "title": "new" }, { "title": "new" }, {}, { "title": "new" } ],
    "@row": [ { "@column": [ "carousels" ] }, "rows" ] })")});
  counting.Dispose();
  for (size_t i = 0; i < 4; ++i) {
    const Carousel& carousel = *gallery.carousels[i];
    EXPECT_EQ(carousel.Object().Path(), "Gallery/object/carousels." + std::to_string(i));
    EXPECT_EQ(carousel.title.Get(), i == 2 ? "none" : "new");
    EXPECT_EQ(carousel.chosen.Get(), carousel.tabs[1].Get());
    EXPECT_TRUE(carousel.chosen->Object().IsInside(carousel.Object()));
    EXPECT_EQ(carousel.chosen->Object().Name(), "tabs.1");
  }
  for (const auto row : gallery.rows) EXPECT_EQ(row->list.Get(), &gallery);
  // Seven buttons in each of four carousels and one in each of two rows make 30; a difference
  // would mean that a button was built and then dropped.
  EXPECT_EQ(built, gallery.Object().GetAllInChildren<TestButton>().size());
}

TEST_F(Fields, CopiesReferToTheirOwnParts) {
  Carousel& view = Build<Carousel>();
  view.indicators[1].delay = 2;
  SceneObject& outside = SceneObject::Make("outside");
  // A reference to something outside the copied tree has to stay as it is, unlike chosen, which
  // must move to the copy's own tab.
  view.content = outside;

  const Carousel& copy = Instantiate(view);
  EXPECT_EQ(copy.Object().Name(), "Carousel(Clone)");
  EXPECT_TRUE(copy.tabs[1]->Object().IsInside(copy.Object()));
  EXPECT_EQ(copy.chosen.Get(), copy.tabs[1].Get());
  EXPECT_EQ(copy.indicators[1].delay, 2);
  EXPECT_TRUE(copy.indicators[1].button->Object().IsInside(copy.Object()));
  EXPECT_EQ(copy.content.Get(), &outside);
}

TEST_F(Fields, TemplatesAreCopiedButInvisible) {
  Carousel& view = Build<Carousel>();
  EXPECT_FALSE(view.row->Object().IsActiveInHierarchy());
  // With the view as its parent, the copy becomes active and can find its list.
  const Row& row = Instantiate(*view.row, &view.Object());
  EXPECT_TRUE(row.Object().IsActiveInHierarchy());
  EXPECT_TRUE(row.open->Object().IsInside(row.Object()));
  EXPECT_EQ(row.list.Get(), &view);
}

TEST_F(Fields, NewButtonsAreEmittedBeforeTheirHooksRun) {
  std::vector<std::string> built;
  const auto companions = ObserveNewButtons().Subscribe([&](Button* button) {
    built.push_back(button->Object().Name());
    EXPECT_FALSE(button->IsActiveAndEnabled());
  });
  Build<Row>();
  companions.Dispose();
  Build<Row>();
  // One name, since the nested template isn't built with the row and the second Build runs after
  // the subscription has ended.
  EXPECT_THAT(built, ElementsAre("open"));
}

// Running timers and the Destroyed hook may still use the parts.
TEST_F(Fields, DestroyedViewKeepsItsPartsUntilTheEndOfTheFrame) {
  const Carousel& view = Build<Carousel>();
  const Weak tab = view.tabs[1];
  view.Object().Destroy();
  // Weak handles turn null with the call to Destroy, whereas the fields below still reach their
  // parts, as no frame has ended yet.
  EXPECT_EQ(tab.Get(), nullptr);
  EXPECT_EQ(view.chosen->Clicks(), 1);
  EXPECT_EQ(view.tabs[1]->Clicks(), 1);
  for (const auto each : view.tabs) EXPECT_EQ(each->Clicks(), 1);
}

TEST_F(Fields, MissingPartsAreListed) {
  SceneObject& object = SceneObject::Make("bare");
  const Indicator unused;
  const Row& row = object.Add<Row>();
  EXPECT_THAT(MissingParts(object), ElementsAre("Row.open", "Row.list", "Row.more"));
  EXPECT_THROW(row.open->Clicks(), NullReference);
  EXPECT_FALSE(Build<Carousel>(BuildOptions{.variant = Variant::Minimal}).note);
}

// The original is inactive, yet its copy must be active. The layer has to reach the parts below
// the copy too, hence the check on open.
TEST(InstantiateChild, IsActiveAndOnItsParentsLayer) {
  FrameLoop loop;
  Row& original = Build<Row>();
  original.Object().SetActive(false);
  SceneObject& list = SceneObject::Make("list");
  list.SetLayer(5);
  Row& row = InstantiateChild(original, list);
  EXPECT_TRUE(row.Object().IsActiveInHierarchy());
  EXPECT_EQ(row.open->Object().Layer(), 5);
}
