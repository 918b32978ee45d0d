#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "engine/ui/scroll_area.h"
#include "support/master.h"
#include "support/player_data.h"
#include "support/pointer.h"
#include "ui/adapters/ui_behaviour_adapter.h"
#include "ui/buttons/long_press.h"
#include "ui/controls/dropdown_view.h"
#include "ui/controls/indicator_group.h"
#include "ui/followers/content_size_follow.h"
#include "ui/followers/parent_change_transmission.h"
#include "ui/images/dynamic_image.h"
#include "ui/images/sprite_number_view.h"
#include "ui/texts/input_field_validator.h"
#include "ui/touch/graphic_dragger.h"
#include "ui/values/value_views.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using engine::Part;
using testing::ElementsAre;

struct SmallWidgets : WindowTest {
  template <class T>
  static T& Make(const std::string& layout = "{}") {
    return engine::Build<T>({.layout = engine::Layout::Parse(layout)});
  }
  rx::CompositeDisposable subscriptions;
};

TEST_F(SmallWidgets, SpriteNumbersHaveLeadingZeros) {
  std::string digits;
  for (int i = 0; i < 10; ++i)
    digits += (i ? "," : "") + (R"({ "size": [8, 8], "name": ")" + std::to_string(i) + "\"}");
  auto& view = Make<SpriteNumberView>(R"({ "images": 8, "minimumDigit": 2, "spriteNumber": [)" + digits + "] }");
  for (const auto& [value, wanted] :
       {std::pair{0, "00"}, {7, "07"}, {305, "305"}, {16'777'217, "16777217"}, {100'000'000, "99999999"}}) {
    view.Set(value);
    std::string shown;
    for (const auto* image : view.Object().GetAllInChildren<engine::Image>(engine::SceneObject::Which::ActiveOnly))
      shown.insert(0, image->Sprite()->name);
    EXPECT_EQ(shown, wanted);
  }
}

TEST_F(SmallWidgets, DynamicImageShowsTheLatestPath) {
  std::map<std::string, rx::Subject<engine::TexturePtr>> loads;
  const assets::AssetPath a("bundle", "a"), b("bundle", "b");
  const auto texture = engine::DecodeTexture("a.svg", "<svg viewBox='0 0 8 8'/>");
  auto& view = Make<DynamicImageByTexture>();
  const auto& image = Part<engine::RawImage>(view, "image");
  view.SetAssetPath(a);
  view.SetAssetLoader(
      assets::AssetLoader<engine::Texture>([&](const auto& path) { return loads[path.ToString()].Observe(); }));
  view.SetAssetPath(b);
  loads[a.ToString()].OnNext(texture);
  EXPECT_FALSE(image.IsEnabled());

  loads[b.ToString()].OnError(std::make_exception_ptr(assets::AssetLoadingFailureError("missing")));
  view.SetAssetPath(a);
  loop.Step();
  loads[a.ToString()].OnNext(texture);
  EXPECT_TRUE(image.IsEnabled());
  EXPECT_LT(image.Color().a, 0.1f);
  Wait(0.4);
  EXPECT_EQ(image.Color().a, 1);
}

TEST_F(SmallWidgets, OneIndicatorIsOn) {
  auto& group = Make<IndicatorGroup>();
  for (const uint32_t max : {2, 4, 3}) group.SetMax(max);
  loop.Step();
  group.SetIndicator(0);
  group.SetIndicator(2);
  std::vector<bool> states;
  for (const auto* toggle : group.Object().GetAllInChildren<engine::Toggle>()) states.push_back(toggle->IsOn());
  EXPECT_THAT(states, ElementsAre(false, false, true));
  EXPECT_THROW(group.SetIndicator(3), engine::ArgumentOutOfRange);
}

TEST_F(SmallWidgets, DiscountFlagFollowsItsCampaign) {
  const support::MasterInTest master(R"(boost { id: 1 source_type: 2 source_main: 152 op_type: 2 op_value: -0.2
      effect_target: 2 open_date: "1" close_date: "7fffffff" })");
  support::Merge(support::Add("boost", 9, "boost_id: 9 expired_at: '1'"));
  auto& flag = Make<CampaignDiscountFlagView>();
  flag.Follow(proto::BoostSourceMain::RuneDetachCost);
  EXPECT_TRUE(flag.Object().IsActive());
  EXPECT_EQ(Part<engine::Text>(flag, "textCampaignValue").String(), "20");
  auto& other = Make<CampaignDiscountFlagView>();
  other.Follow(proto::BoostSourceMain::EquipmentLvUpCost);
  EXPECT_FALSE(other.Object().IsActive());
}

TEST_F(SmallWidgets, DialogButtonReactsToThePress) {
  auto& button = Make<engine::Button>(R"({ "@style": "dialogButton", "@at": "MiddleCenter" })");
  loop.Step();
  const auto size = [&button] { return button.Object().Transform().LocalScale().x; };
  engine::PointerEvent event;
  button.Object().Get<PointerHandler>()->OnPointerDown(event);
  loop.Step(0.05);
  EXPECT_LT(size(), 1);
  loop.Step(1);  // the finger is still pressed
  EXPECT_EQ(size(), 1);
}

TEST_F(SmallWidgets, OpenDropdownCentresItsSelection) {
  auto& dropdown = Make<DropdownView>(R"({ "@at": "MiddleCenter", "@size": [400, 80] })");
  dropdown.SetOptions(std::vector<std::string>(20, "option"));
  dropdown.SetValue(10);
  dropdown.Open();
  const auto* const list = dropdown.Object().GetInChildren<engine::ScrollArea>();
  const auto items = dropdown.Object().GetAllInChildren<engine::Toggle>();
  const auto heightOf = [](engine::SceneObject& object) {
    const auto corners = engine::RectTransform::Of(object).WorldCorners();
    return (corners[0].y + corners[1].y) / 2;
  };
  ASSERT_EQ(items.size(), 20u);
  EXPECT_NEAR(heightOf(items[10]->Object()), heightOf(list->Viewport()->Object()), 1);

  support::Press(items[11]->Object());
  EXPECT_EQ(dropdown.Value(), 11);
  EXPECT_FALSE(dropdown.IsShown());
}

TEST_F(SmallWidgets, FollowedSizeStaysWithinLimits) {
  auto& follow = Make<ContentSizeFollow>(R"({ "fitMode": "Both", "offset": [10, 10], "maxSize": [300, 300] })");
  auto& content = Part<engine::RectTransform>(follow, "content");
  content.SetPlace({.sizeDelta = {500, 50}});
  loop.Step();
  EXPECT_EQ(engine::RectTransform::Of(follow.Object()).Size(), glm::vec2(300, 60));
}

TEST_F(SmallWidgets, MovedObjectFollowsItsFormerParent) {
  auto& front = engine::SceneObject::Make("front");
  engine::Weak<engine::SceneObject> owner, moved;
  const auto makeRow = [&] {
    auto& row = Make<UIParentChangeTransmission>(R"({ "@at": "LowerLeft", "@size": [200, 90], "@gap": 10,
      "@row": [ { "@size": 90 } ],
      "targets": [ { "positionConstraint": true, "myTransforms": [ { "@size": 90 } ] } ] })");
    row.SetTransmissionParent(front);
    owner = row.Object();
    moved = Part<engine::SceneObject>(row, "targets/0/myTransforms/0");
  };
  loop.Once(engine::Phase::Routines, makeRow).Forget();
  loop.Step();
  ASSERT_EQ(moved->Parent(), &front);
  EXPECT_EQ(engine::RectTransform::Of(*moved).WorldCorners()[0].x, 100) << "its place in the row";

  const glm::vec3 before = moved->Transform().Position(), step(30, 0, 0);
  owner->Transform().SetPosition(owner->Transform().Position() + step);
  owner->SetActive(false);
  loop.Step();
  EXPECT_EQ(moved->Transform().Position(), before + step);
  EXPECT_FALSE(moved->IsActive());
  owner->Destroy();
  loop.Step();
  EXPECT_FALSE(moved);
}

TEST_F(SmallWidgets, DraggerIgnoresASecondFinger) {
  auto& dragger = Make<GraphicDragger>();
  std::vector<int> heard;
  subscriptions << dragger.ObserveDrag().Merge(dragger.ObserveEnd()).Subscribe([&](const auto& event) {
    heard.push_back(event.pointerId);
  });
  engine::PointerEvent first{.pointerId = 1}, second{.pointerId = 2};
  for (auto* event : {&first, &second}) dragger.OnBeginDrag(*event);
  dragger.OnEndDrag(second);
  dragger.OnDrag(first);
  dragger.OnEndDrag(first);
  dragger.OnBeginDrag(second);
  dragger.OnDrag(second);
  EXPECT_THAT(heard, ElementsAre(1, 1, 2));
}

TEST_F(SmallWidgets, HoldingADisabledButtonHasNoEffect) {
  auto& button = Make<engine::Button>();
  int holds = 0;
  subscriptions << OnLongPressAsObservable(button).Subscribe([&](bool isHeld) { holds += isHeld; });
  const auto isClick = [&](double seconds) {
    engine::PointerEvent event{.eligibleForClick = true};
    LongPress::Of(button).OnPointerDown(event);
    Wait(seconds);
    LongPress::Of(button).OnPointerUp(event);
    return event.eligibleForClick;
  };
  EXPECT_TRUE(isClick(0.25));
  EXPECT_FALSE(isClick(0.35));
  button.SetInteractable(false);
  EXPECT_FALSE(isClick(0.35));
  EXPECT_EQ(holds, 1);
}

TEST_F(SmallWidgets, SlowPressIsAClickWithoutLongPressObservers) {
  auto& button = Make<engine::Button>();
  int clicks = 0;
  subscriptions << button.ObserveClick().Subscribe([&](auto) { ++clicks; });
  const auto pressSlowly = [&](glm::vec2 slip) {
    const glm::vec2 point = support::TouchablePoint(button.Object());
    engine::Input::Current().PointerDown(0, point);
    Wait(0.3);
    engine::Input::Current().PointerMove(0, point + slip);
    Wait(0.3);
    engine::Input::Current().PointerUp(0, point);
    Wait(0.1);
  };
  const auto holds = LongPress::Of(button).Observe();
  pressSlowly({0, 0});
  EXPECT_EQ(clicks, 1);
  std::vector<bool> heard;
  subscriptions << holds.Subscribe([&](bool isHeld) { heard.push_back(isHeld); });
  pressSlowly({0, 0});
  EXPECT_THAT(heard, ElementsAre(true, false));
  EXPECT_EQ(clicks, 1);
  pressSlowly({0, 1000});  // the finger has left the button
  EXPECT_THAT(heard, ElementsAre(true, false));
}

TEST_F(SmallWidgets, ElasticListSpringsBack) {
  auto& area = Make<engine::ScrollArea>(R"({ "elastic": true, "horizontal": false })");
  area.Content()->SetPlace({.sizeDelta = {100, 5000}});
  area.SetVerticalPosition(1);
  engine::PointerEvent event{.delta = {0, -200}};
  area.OnBeginDrag(event);
  area.OnDrag(event);
  loop.Step();
  EXPECT_GT(area.NormalizedPosition().y, 1.01f);
  area.OnEndDrag(event);
  Wait(1);
  EXPECT_NEAR(area.NormalizedPosition().y, 1, 1e-5);
}

TEST(InputFieldValidation, AcceptsByTypeAndPosition) {
  using enum engine::CharacterValidation;
  const struct {
    engine::CharacterValidation type;
    const char* text;
    size_t position;
    char32_t character;
    bool passes;
  } cases[] = {
      {Integer, "12", 0, U'-', true},        {Integer, "12", 2, U'-', false},      {Integer, "-12", 0, U'5', false},
      {Integer, "1", 1, U'.', false},        {Decimal, "1", 1, U'.', true},        {Decimal, "1.5", 3, U'.', false},
      {EmailAddress, "a@b", 3, U'@', false}, {EmailAddress, "a.", 2, U'.', false}, {EmailAddress, "", 0, U'.', true},
      {EmailAddress, "a", 1, U'+', true},    {Alphanumeric, "", 0, U'é', false},   {Name, "", 0, U'é', true},
      {None, "", 0, U'\U0001F600', false}};
  for (const auto& [type, text, position, character, passes] : cases)
    EXPECT_EQ(InputFieldValidator::Accepts(type, text, position, character), passes)
        << text << " " << uint32_t(character);
}

}  // namespace
}  // namespace ui
