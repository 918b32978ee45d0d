// Tests of controls: toggles, sliders, scroll areas, dropdowns and input fields.

#include <gmock/gmock.h>

#include <set>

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
#include "engine/ui/text_marks.h"
#include "engine/ui/toggle.h"
#include "support/fake_services.h"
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
  toggles[1]->SetOn(false);  // the last active toggle stays on
  EXPECT_TRUE(toggles[1]->IsOn());
  EXPECT_THAT(heard, ElementsAre("a off", "b off", "a on", "a off", "b on"));

  group.SetAllowSwitchOff(true);
  support::Press(toggles[1]->Object());
  EXPECT_FALSE(group.IsAnyOn());
}

TEST_F(Controls, SlidersStayWithinTheirLimits) {
  auto& slider = SceneObject::Make("slider").Add<Slider>();
  const auto values = Record(slider.ObserveValue());
  slider.SetMax(10);
  slider.SetValue(4.5f);
  slider.SetWholeNumbers(true);
  slider.SetValue(3.5f);  // rounds to even, so nothing changes
  slider.SetValue(99);
  slider.SetMax(7);
  slider.SetMin(8);  // the value stays at the upper limit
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

TEST_F(Controls, HandlesKeepTheirDistanceToTheTouch) {
  auto& slider = Build<Slider>({.layout = Layout::Parse(R"({ "max": 100, "wholeNumbers": true, "value": 50 })")});
  RectTransform::Of(slider.Object()).SetSize({1000, 20});
  loop.Step();
  const glm::vec2 besideTheMiddle = ScreenRect().Center() + glm::vec2(20, 0);
  support::PressAt(besideTheMiddle);
  EXPECT_EQ(slider.Value(), 50);
  support::Drag(besideTheMiddle, besideTheMiddle + glm::vec2(100, 0));
  EXPECT_EQ(slider.Value(), 60);
}

TEST_F(Controls, TintReachesGraphicsBelowTheControl) {
  SceneObject& button = SceneObject::Make("button");
  const auto addImage = [&](const char* name, bool active) -> Image& {
    SceneObject& child = SceneObject::Make(name, &button);
    child.SetActive(active);
    return child.Add<Image>();
  };
  const auto &icon = addImage("icon", true), &hidden = addImage("hidden", false);
  auto& inner = addImage("inner", true).Object().Add<Button>();
  inner.SetColors({.normal = kClear});
  button.Add<ColorTintTransmitter>();
  loop.Step();
  EXPECT_EQ(icon.Tint(), kWhite);  // there is no control with a tint

  const auto addDisabledControl = [&] {
    button.Add<Button>().SetInteractable(false);
    button.Add<ColorTintTransmitter>();
    hidden.Object().SetActive(true);
  };
  loop.Once(Phase::Routines, addDisabledControl).Forget();
  loop.Step();
  EXPECT_EQ(icon.Tint(), button.Get<Button>()->Colors().disabled);
  EXPECT_EQ(hidden.Tint(), kWhite);
  EXPECT_EQ(inner.TargetGraphic().Tint(), kClear) << "a control inside has a tint of its own";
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

TEST_F(ScrollAreas, EmitEveryMovementOfTheContent) {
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
  area.Content()->SetHeight(40);  // the content fits now
  area.Content()->SetAnchoredPosition({0, 0});
  loop.Step();
  EXPECT_EQ(area.NormalizedPosition(), glm::vec2(0, 1));
  EXPECT_FALSE(area.VerticalScrollbar()->IsEnabled());
}

TEST_F(ScrollAreas, ContinueAfterADragUntilTheEnd) {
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

TEST_F(ScrollAreas, FirstTouchOnlyStopsTheMovement) {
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
  area.SetVelocity({0, 20});  // too slow to notice
  support::PressAt(center);
  EXPECT_EQ(clicks->size(), 2);
}

TEST_F(ScrollAreas, PassOtherDirectionsToTheParent) {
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

TEST_F(Controls, DropdownsSelectFromAList) {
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
  support::PressAt({1, 1});  // outside the list
  EXPECT_FALSE(dropdown.IsShown());
  dropdown.SetOptions({"all"});
  EXPECT_THAT(*values, ElementsAre(0, 2, 0));
}

TEST_F(Controls, InputFieldsFilterCharacters) {
  auto& field = SceneObject::Make("field").Add<InputField>();
  const auto type = [&](const char* text) {
    Input::Current().Type(text);
    loop.Step();
    return field.String();
  };
  EXPECT_EQ(type("a"), "");  // the field isn't being edited
  support::Press(field.Object());
  EXPECT_TRUE(field.IsEdited());
  EXPECT_EQ(type("Gr\u00fc\u00dfe"), "Gr\u00fc\u00dfe");
  EXPECT_EQ(type("\b\b\u00dfe"), "Gr\u00fc\u00dfe");
  EXPECT_EQ(type("\t\x1b\x7f\u0085"), "Gr\u00fc\u00dfe ");
  EXPECT_EQ(type("\b"), "Gr\u00fc\u00dfe");
  field.SetCharacterLimit(6);
  EXPECT_EQ(type("xy"), "Gr\u00fc\u00dfex");
  field.SetText("12345678");
  EXPECT_EQ(field.String(), "123456");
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
  // The last validator's result counts.
  field.AddValidator([](auto, size_t, char32_t) { return U'?'; });
  field.AddValidator([](auto, size_t position, char32_t c) { return position < 2 ? c : 0; });
  field.SetText("");
  EXPECT_EQ(type("xyz"), "xy");

  support::PressAt({1, 1});
  EXPECT_FALSE(field.IsEdited());
}

TEST_F(Controls, PastedTextIsOneChange) {
  auto& field = SceneObject::Make("field").Add<InputField>();
  const auto texts = Record(field.ObserveText());
  support::Press(field.Object());
  Input::Current().Type("one two");
  loop.Step();
  EXPECT_THAT(*texts, ElementsAre("", "one two"));
}

TEST_F(Controls, InputFieldsDivideNoLetterAtTheirLimit) {
  const std::string family = "👨\u200d👩\u200d👧", accented = "e\u0301";  // five characters and two
  auto& field = SceneObject::Make("field").Add<InputField>();
  field.SetCharacterLimit(6);
  field.SetText("ab" + family);
  EXPECT_EQ(field.String(), "ab");
  support::Press(field.Object());
  Input::Current().Type(family + "c" + accented);
  loop.Step();
  EXPECT_EQ(field.String(), "abc" + accented) << "what fits behind the family is inserted";
}

TEST_F(Controls, InputFieldsShowTheCaretAtTheNextLetter) {
  auto& field = Build<InputField>();
  field.Rectangle().SetPlace({});  // centred on the screen
  auto& label = *field.Object().GetInChildren<Text>();
  const auto caret = [&label]() -> std::optional<float> {
    auto* const marks = label.Object().GetInChildren<TextMarks>();
    if (!marks || !marks->IsEnabled()) return std::nullopt;
    return marks->Mesh().empty() ? std::nullopt : std::optional(marks->MeshBounds().x);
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

struct Stroke {
  Key key;
  KeyModifiers modifiers = {};
};

TEST_F(Controls, InputFieldsMoveTheirCaretWithKeys) {
  const support::FakeServices services;
  using enum Key;
  constexpr KeyModifiers kShift{.shift = true}, kControl{.control = true}, kHeld{.isRepeated = true};
  auto& field = Build<InputField>({.layout = Layout::Parse(R"({ "@style": "textArea", "@height": 300 })")});
  field.Rectangle().SetPlace({.sizeDelta = {600, 300}});
  support::Press(field.Object());
  const struct {
    const char* text;
    std::vector<Stroke> strokes;
    const char* after;  // a bar marks the caret
  } cases[] = {
      {"one two", {{Left}, {Left}}, "one t|wo"},
      {"one two", {{Home}, {Left}, {Right}}, "o|ne two"},
      {"one two", {{Home}, {Delete}, {Delete, kHeld}}, "|e two"},
      {"one two", {{Left}, {Backspace}, {Backspace, kHeld}}, "one |o"},
      {"\u6771\u4eac", {{Left}, {Backspace}}, "|\u4eac"},
      {"e\u0301a\u0301", {{Left}, {Left}, {Right}}, "e\u0301|a\u0301"},
      {"\u2764\ufe0f!", {{Home}, {Delete}}, "|!"},
      {"!\u2764\ufe0f", {{Home}, {End}}, "!\u2764\ufe0f|"},
      {"!e\u0301", {{Home}, {End}, {Backspace}}, "!|"},
      {"one two", {{Left, kShift}, {Left, kShift}, {Left, kShift}}, "one |"},
      {"one two", {{Left, kShift}, {Left, kShift}, {Left}}, "one t|wo"},
      {"one two", {{A, kControl}}, "|"},
      {"one two", {{Home}, {Right, kShift}, {X, kControl}, {End}}, "ne two|"},
      {"one", {{Return}, {Return}}, "one\n\n|"},
      {"one\ntwo\nthree", {{Up}, {Home}}, "one\n|two\nthree"},
      {"one\ntwo\nthree", {{Home}, {Up}, {Up}, {End}}, "one|\ntwo\nthree"},
      {"one\ntwo", {{Home}, {Backspace}}, "one|two"},
      {"one \n two", {{Home}}, "one \n| two"},
  };
  for (const auto& c : cases) {
    field.SetText(c.text);
    for (const auto& [key, modifiers] : c.strokes) Input::Current().KeyDown(key, modifiers);
    Input::Current().Type("|");
    loop.Step();
    EXPECT_EQ(field.String(), c.after);
    field.SetText("");
  }
  EXPECT_EQ(services.system->clipboard, "o");
}

TEST_F(Controls, WordsStayOnTheirLineWhileTyping) {
  auto& field = Build<InputField>({.layout = Layout::Parse(R"({ "@style": "textArea", "@height": 300 })")});
  field.Rectangle().SetPlace({.sizeDelta = {300, 300}});
  support::Press(field.Object());
  const Text& label = *field.Object().GetInChildren<Text>();
  std::set<std::string> firstLines;
  for (const char letter : std::string("We meet at the gate at nine and we leave at ten")) {
    Input::Current().Type(std::string(1, letter));
    loop.Step();
    if (const auto lines = label.Lines(); lines.size() > 1) firstLines.insert(lines[0].String());
  }
  EXPECT_EQ(firstLines.size(), 1u);
}

TEST_F(Controls, SingleLineInputFieldScrollsToItsCaret) {
  auto& field = Build<InputField>();
  field.Rectangle().SetPlace({.sizeDelta = {300, 80}});
  const auto caret = [&] {
    loop.Step();
    auto& marks = *field.Object().GetInChildren<TextMarks>();
    marks.Mesh();
    return marks.Object().Transform().TransformPoint({marks.MeshBounds().Center(), 0}).x;
  };
  const auto corners = field.Rectangle().WorldCorners();
  support::Press(field.Object());
  Input::Current().Type("The first line\r\nand the second\n");
  EXPECT_LT(caret(), corners[2].x);
  EXPECT_EQ(field.String(), "The first line and the second");
  EXPECT_GT(caret(), corners[0].x + 200) << "the end is at the right";
  Input::Current().KeyDown(Key::Home);
  EXPECT_GE(caret(), corners[0].x);
  Input::Current().KeyDown(Key::End);
  for (int i = 0; i < 25; ++i) Input::Current().KeyDown(Key::Backspace, {.isRepeated = i > 0});
  EXPECT_GT(caret(), corners[0].x + 30) << "what is left is seen";
  EXPECT_EQ(field.String(), "The ");

  field.SetText("A few words");
  support::PressAt({corners[0].x + 5, (corners[0].y + corners[2].y) / 2});
  Input::Current().Type("Not ");
  loop.Step();
  EXPECT_EQ(field.String(), "Not A few words");
}

TEST_F(Controls, ReturnSubmitsAndTabMovesToTheNextField) {
  std::vector<InputField*> fields;
  for (const float y : {200.f, 0.f}) {
    fields.push_back(&Build<InputField>());
    fields.back()->Rectangle().SetPlace({.anchoredPosition = {0, y}, .sizeDelta = {300, 80}});
  }
  auto& button = Build<Button>();
  button.Rectangle().SetPlace({.anchoredPosition = {0, -200}, .sizeDelta = {300, 80}});
  const auto clicks = Record(button.ObserveClick());
  fields[1]->SetSubmitButton(button);
  const auto press = [&](Key key, KeyModifiers modifiers = {}) {
    Input::Current().KeyDown(key, modifiers);
    loop.Step();
  };
  support::Press(fields[0]->Object());
  press(Key::Return);
  EXPECT_EQ(clicks->size(), 0u);
  press(Key::Tab);
  EXPECT_TRUE(fields[1]->IsEdited());
  EXPECT_FALSE(fields[0]->IsEdited());
  press(Key::Return);
  press(Key::Return, {.isRepeated = true});
  EXPECT_EQ(clicks->size(), 1u);
  button.SetInteractable(false);
  press(Key::Return);
  EXPECT_EQ(clicks->size(), 1u);
  button.SetInteractable(true);
  SceneObject::Make("dialog").Add<Image>().Rectangle().Fill();
  press(Key::Return);
  EXPECT_EQ(clicks->size(), 1u) << "a dialog lies over it";
}

}  // namespace
}  // namespace engine
