// What the player sets: toggles, sliders, scrolled contents, choices and texts.

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/color_tint_transmitter.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/event_system.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "support/pointer.h"

namespace engine {
namespace {

using testing::ElementsAre;

class Controls : public testing::Test {
 protected:
  template <class T>
  static std::shared_ptr<std::vector<T>> Record(const rx::Observable<T>& stream) {
    const auto values = std::make_shared<std::vector<T>>();
    stream.Subscribe([values](const T& value) { values->push_back(value); }).Forget();
    return values;
  }

  FrameLoop loop;
};

TEST_F(Controls, OneToggleOfAGroupIsOn) {
  SceneObject& parent = SceneObject::Make("group");
  auto& group = parent.Add<ToggleGroup>();
  std::vector<std::string> heard;
  std::vector<Toggle*> toggles;
  for (const char* name : {"a", "b"}) {
    auto& toggle = SceneObject::Make(name, &parent).Add<Toggle>();
    toggle.SetGroup(&group);
    toggle.Subscriptions() << toggle.ObserveOn().Subscribe(
        [&heard, name](bool on) { heard.push_back(name + std::string(on ? " on" : " off")); });
    toggles.push_back(&toggle);
  }
  toggles[0]->SetOn(true);
  toggles[1]->SetOn(true);
  toggles[1]->SetOn(false);  // the last one stays
  EXPECT_TRUE(toggles[1]->IsOn());
  EXPECT_THAT(heard, ElementsAre("a off", "b off", "a on", "a off", "b on"));

  group.SetAllowSwitchOff(true);
  support::Press(toggles[1]->Object());
  EXPECT_FALSE(group.IsAnyOn());
}

TEST_F(Controls, SlidersKeepToTheirLimits) {
  auto& slider = SceneObject::Make("slider").Add<Slider>();
  const auto values = Record(slider.ObserveValue());
  slider.SetMax(10);
  slider.SetValue(4.5f);
  slider.SetWholeNumbers(true);
  slider.SetValue(3.5f);  // halves become even: no change
  slider.SetValue(99);
  slider.SetMax(7);
  slider.SetMin(8);  // not even then does it leave the upper limit
  EXPECT_THAT(*values, ElementsAre(0, 4.5f, 4, 10, 7));

  slider.SetMin(0);
  slider.SetMax(10);
  RectTransform::Of(slider.Object()).SetSize({200, 20});
  const glm::vec2 left = ScreenRect().Center() - glm::vec2(100, 0);
  support::PressAt(left + glm::vec2(40, 0));
  EXPECT_EQ(slider.Value(), 2);
  support::Drag(left + glm::vec2(40, 0), left + glm::vec2(500, 0));
  EXPECT_EQ(slider.Value(), 10);
  slider.SetInteractable(false);
  support::PressAt(left + glm::vec2(40, 0));
  EXPECT_EQ(slider.Value(), 10);
}

TEST_F(Controls, HandlesAreGrippedWhereTheyAreTouched) {
  auto& slider = Build<Slider>({.layout = Layout::Parse(R"({ "max": 100, "wholeNumbers": true, "value": 50 })")});
  RectTransform::Of(slider.Object()).SetSize({1000, 20});
  loop.Step();
  const glm::vec2 besideTheMiddle = ScreenRect().Center() + glm::vec2(20, 0);
  support::PressAt(besideTheMiddle);
  EXPECT_EQ(slider.Value(), 50);
  support::Drag(besideTheMiddle, besideTheMiddle + glm::vec2(100, 0));
  EXPECT_EQ(slider.Value(), 60);
}

TEST_F(Controls, TintsReachWhatIsBelowTheControl) {
  SceneObject& button = SceneObject::Make("button");
  const auto addImage = [&](const char* name, bool active) -> Image& {
    SceneObject& child = SceneObject::Make(name, &button);
    child.SetActive(active);
    return child.Add<Image>();
  };
  const auto &icon = addImage("icon", true), &hidden = addImage("hidden", false);
  button.Add<ColorTintTransmitter>();
  loop.Step();
  EXPECT_EQ(icon.Tint(), kWhite);  // no control, nothing to carry over

  auto& control = button.Add<Button>();
  button.Add<ColorTintTransmitter>();
  control.SetInteractable(false);
  hidden.Object().SetActive(true);
  loop.Step();
  EXPECT_EQ(icon.Tint(), control.Colors().disabled);
  EXPECT_EQ(hidden.Tint(), kWhite);
}

class ScrollAreas : public Controls {
 protected:
  ScrollAreas() {
    RectTransform::Of(area.Object()).SetPlace({.sizeDelta = {100, 100}});
    area.Viewport()->Fill();
    area.Content()->SetPlace({{0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {0, 300}});
    loop.Step();
  }
  float Top() const { return area.Content()->AnchoredPosition().y; }

  ScrollArea& area = Build<ScrollArea>({.layout = Layout::Parse(R"({
    "horizontalScrollbar": null, "verticalScrollbar": { "@at": "Right", "@width": 8 } })")});
  const glm::vec2 center = ScreenRect().Center();
};

TEST_F(ScrollAreas, TellWhoeverMovedTheContent) {
  const auto positions = Record(area.ObserveScroll());
  loop.Step();
  EXPECT_EQ(area.NormalizedPosition(), glm::vec2(0, 1));
  area.Content()->SetAnchoredPosition({0, 50});
  EXPECT_TRUE(positions->empty());
  loop.Step();
  area.SetVerticalPosition(0);
  EXPECT_EQ(Top(), 200);
  loop.Step();
  loop.Step();
  EXPECT_THAT(*positions, ElementsAre(glm::vec2(0, 0.75f), glm::vec2(0, 0)));
  EXPECT_EQ(area.VerticalScrollbar()->Value(), 0);
  EXPECT_FLOAT_EQ(area.VerticalScrollbar()->Size(), 1 / 3.0f);

  area.VerticalScrollbar()->SetValue(0.5f);
  EXPECT_EQ(Top(), 100);
  area.Content()->SetHeight(40);  // it fits now
  area.Content()->SetAnchoredPosition({0, 0});
  loop.Step();
  EXPECT_EQ(area.NormalizedPosition(), glm::vec2(0, 1));
  EXPECT_FALSE(area.VerticalScrollbar()->IsEnabled());
}

TEST_F(ScrollAreas, GlideOnAfterADragAndStopAtTheEnd) {
  area.Viewport()->Object().Add<Image>();
  support::Drag(center, center + glm::vec2(0, 60));
  EXPECT_GT(Top(), 25);
  EXPECT_GT(area.Velocity().y, 100);
  loop.StepUntil([&] { return area.Velocity() == glm::vec2(0); });
  EXPECT_GT(Top(), 45);
  support::Drag(center, center - glm::vec2(0, 90));
  support::Drag(center, center - glm::vec2(0, 90));
  loop.StepUntil([&] { return area.Velocity() == glm::vec2(0); });
  EXPECT_NEAR(Top(), 0, 1e-3);
}

TEST_F(ScrollAreas, AreStoppedByATouchThatPressesNothing) {
  auto& button = SceneObject::Make("button", &area.Content()->Object()).Add<Button>();
  RectTransform::Of(button.Object()).Fill();
  const auto clicks = Record(button.ObserveClick());
  area.SetVelocity({0, 300});
  loop.Step();
  support::PressAt(center);
  EXPECT_EQ(area.Velocity(), glm::vec2(0));
  EXPECT_EQ(clicks->size(), 0);
  support::PressAt(center);
  EXPECT_EQ(clicks->size(), 1);
  area.SetVelocity({0, 20});  // too slow to be seen
  support::PressAt(center);
  EXPECT_EQ(clicks->size(), 2);
}

TEST_F(ScrollAreas, LeaveToTheListAroundWhatTheyCantScroll) {
  const auto withoutBars = Layout::Parse(R"({ "horizontalScrollbar": null, "verticalScrollbar": null })");
  auto& row = Build<ScrollArea>({.parent = &area.Content()->Object(), .layout = withoutBars});
  row.Rectangle().Fill();
  row.Viewport()->Fill();
  row.Viewport()->Object().Add<Image>();
  row.Content()->SetPlace({.sizeDelta = {50, 50}});
  loop.Step();
  Input::Current().Wheel(center, {0, -1});
  loop.Step();
  EXPECT_EQ(Top(), 120);
  row.Content()->SetPlace({.sizeDelta = {500, 50}});
  loop.Step();
  Input::Current().Wheel(center, {0, -1});
  loop.Step();
  EXPECT_EQ(Top(), 120);
  support::Drag(center, center + glm::vec2(90, 0));
  EXPECT_EQ(Top(), 120);
  EXPECT_GT(row.Velocity().x, 0);
  support::Drag(center, center + glm::vec2(0, 90));
  EXPECT_GT(Top(), 120);
}

TEST_F(Controls, DropdownsChooseFromAList) {
  Dropdown& dropdown = Build<Dropdown>();
  dropdown.SetOptions({"all", "few", "none"});
  const auto values = Record(dropdown.ObserveValue());
  auto* const caption = dropdown.Object().GetInChildren<Text>();
  EXPECT_EQ(caption->String(), "all");

  support::Press(dropdown.Object());
  ASSERT_TRUE(dropdown.IsShown());
  const auto toggles = dropdown.Object().GetAllInChildren<Toggle>();
  ASSERT_EQ(toggles.size(), 3u);
  dropdown.Object().GetInChildren<ScrollArea>()->SetVerticalPosition(0);
  support::Press(toggles[2]->Object());
  EXPECT_FALSE(dropdown.IsShown());
  EXPECT_EQ(caption->String(), "none");

  support::Press(dropdown.Object());
  support::PressAt({1, 1});  // beside it
  EXPECT_FALSE(dropdown.IsShown());
  dropdown.SetOptions({"all"});
  EXPECT_THAT(*values, ElementsAre(0, 2, 0));
}

TEST_F(Controls, InputFieldsTakeWhatPasses) {
  auto& field = SceneObject::Make("field").Add<InputField>();
  const auto type = [&](const char* text) {
    Input::Current().Type(text);
    loop.Step();
    return field.String();
  };
  EXPECT_EQ(type("a"), "");  // nobody has touched it
  support::Press(field.Object());
  EXPECT_TRUE(field.IsEdited());
  EXPECT_EQ(type("Gr\u00fc\u00dfe"), "Gr\u00fc\u00dfe");
  EXPECT_EQ(type("\b\b!"), "Gr\u00fc!");
  field.SetCharacterLimit(3);
  EXPECT_EQ(type("x"), "Gr\u00fc!");
  field.SetText("12345");
  EXPECT_EQ(field.String(), "123");
  field.SetCharacterLimit(0);

  struct {
    CharacterValidation type;
    const char *typed, *text;
  } cases[] = {
      {CharacterValidation::Integer, "-1-2a.3", "-123"},
      {CharacterValidation::Decimal, "1.2.3", "1.23"},
      {CharacterValidation::Alphanumeric, "a B-1\u00fc", "aB1"},
      {CharacterValidation::EmailAddress, "a.b@c d@e", "a.b@cde"},
  };
  for (const auto& c : cases) {
    field.SetText("");
    field.SetValidationType(c.type);
    EXPECT_EQ(type(c.typed), c.text);
  }
  // The last one asked decides.
  field.AddValidator([](auto, size_t, char32_t) { return U'?'; });
  field.AddValidator([](auto, size_t position, char32_t c) { return position < 2 ? c : 0; });
  field.SetText("");
  EXPECT_EQ(type("xyz"), "xy");

  support::PressAt({1, 1});
  EXPECT_FALSE(field.IsEdited());
}

TEST_F(Controls, AnInputFieldShowsWhereTheNextLetterGoes) {
  auto& field = Build<InputField>();
  field.Rectangle().SetPlace({});  // in the middle of the screen
  auto& label = *field.Object().GetInChildren<Text>();
  const auto caret = [&label]() -> std::optional<float> {
    auto* const image = label.Object().GetInChildren<Image>();
    return image && image->IsEnabled() ? std::optional(image->Rectangle().WorldCorners()[0].x) : std::nullopt;
  };
  loop.Step();
  EXPECT_FALSE(caret());
  support::Press(field.Object());
  const auto start = caret();
  ASSERT_TRUE(start);
  loop.Step(0.3);
  loop.Step(0.3);
  EXPECT_FALSE(caret()) << "it blinks";
  Input::Current().Type("ab");
  loop.Step();
  ASSERT_TRUE(caret());
  EXPECT_GT(*caret(), *start);
  field.SetInteractable(false);
  support::Press(field.Object());
  EXPECT_FALSE(caret()) << "it takes no letters";
  field.SetInteractable(true);
  support::Press(field.Object());
  EXPECT_TRUE(caret());
  support::PressAt({1, 1});
  EXPECT_FALSE(caret());
}

}  // namespace
}  // namespace engine
