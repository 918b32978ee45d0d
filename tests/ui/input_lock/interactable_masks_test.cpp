// Tests of the elements that the client's input lock disables, and of simultaneous taps on several buttons.

#include "ui/input_lock/interactable_masks.h"

#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/rect_transform.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/layout_components.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using app::InteractableMask;

class MaskTest : public WindowTest {
 protected:
  rx::Disposable On(InteractableMask reason) { return app::SharedInteractableMask::Instance().On(reason); }
  engine::Button& MakeButton(const std::string& name, const std::string& level = "Default") {
    RegisterLayoutComponents();
    const auto layout = engine::Layout::Parse(R"({ "@components": [ { "@type": "ButtonInteractableMask",
                                                   "interactableMask": ")" +
                                              level + R"(" } ] })");
    return engine::Build<engine::Button>({.name = name, .layout = layout});
  }
};

TEST_F(MaskTest, LockIncludesWeakerLevels) {
  const struct {
    std::vector<InteractableMask> reasons;
    std::set<std::string> locked;
  } cases[] = {
      {{}, {"None"}},
      {{InteractableMask::Default}, {"None", "Default"}},
      {{InteractableMask::Default, InteractableMask::Dialog}, {"None", "Default", "Connecting", "Dialog"}},
      {{InteractableMask::Network}, {"None", "Default", "Connecting", "Dialog", "Transition", "Network"}},
  };
  for (const auto& c : cases) {
    rx::CompositeDisposable locks;
    for (const auto reason : c.reasons) locks << On(reason);
    for (const char* const level : {"None", "Default", "Connecting", "Dialog", "Transition", "Network", "Root"}) {
      EXPECT_EQ(MakeButton("button", level).IsEnabled(), !c.locked.contains(level)) << level;
    }
  }
}

TEST_F(MaskTest, ElementIsEnabledWhenNoReasonIsLeft) {
  auto& button = MakeButton("button");
  auto& mask = *button.Object().Get<ButtonInteractableMask>();
  const auto lock = On(InteractableMask::Default);
  mask.Lock();
  lock.Dispose();
  EXPECT_FALSE(button.IsEnabled());
  mask.UnLock();
  EXPECT_TRUE(button.IsEnabled());
}

TEST_F(MaskTest, TapDisablesOtherButtonsForAMoment) {
  int clicks = 0;
  const auto count = [&](auto) { ++clicks; };
  for (const char* const name : {"one", "two"}) {
    auto& button = MakeButton(name);
    button.Subscriptions() << button.ObserveClick().Subscribe(count);
    engine::RectTransform::Of(button.Object())
        .SetPlace({{0, 0}, {0, 0}, {0, 0}, {name[0] == 'o' ? 0 : 200, 0}, {99, 99}});
  }
  loop.Step();
  support::PressAt({50, 50});
  support::PressAt({250, 50});
  EXPECT_EQ(clicks, 1);
  Wait(0.2);
  support::PressAt({250, 50});
  EXPECT_EQ(clicks, 2);
}

TEST_F(MaskTest, PlayerMayFinishTyping) {
  auto& field = engine::SceneObject::Make("field").Add<engine::InputField>();
  field.Object().Add<ChatInputFieldInteractableMask>();
  engine::PointerEvent tap;
  field.OnPointerClick(tap);
  ASSERT_TRUE(field.IsEdited());
  const auto lock = On(InteractableMask::Connecting);
  EXPECT_TRUE(field.IsEnabled());
}

struct ChoiceRow : engine::Component {
  engine::Ref<engine::Button> button{this, "button"};
};
struct ChoiceDialogView : ClosableDialogView<> {
  engine::Template<ChoiceRow> row{this, "row"};
};

TEST_F(MaskTest, RowsUseTheirDialogsLevel) {
  const rx::Guard locking(LockNewButtons());
  auto& dialog = engine::Build<ChoiceDialogView>();
  const auto& row = engine::InstantiateChild(*dialog.row, dialog.Object());
  const auto lock = On(InteractableMask::Default);
  EXPECT_TRUE(row.button->IsEnabled());
  const auto dialogLock = On(InteractableMask::Dialog);
  EXPECT_FALSE(row.button->IsEnabled());
}

// Errors are shown while the failed request still locks the input.
TEST_F(MaskTest, AlertsWorkDuringARequest) {
  const auto locking = LockNewButtons();
  const auto request = On(InteractableMask::Network);
  bool isPressed = false;
  OpenOk("body", [&] { isPressed = true; });
  Wait(0.5);
  support::Press("positiveButton");
  EXPECT_TRUE(isPressed);
  EXPECT_FALSE(engine::Build<engine::Button>().IsEnabled());
  locking.Dispose();
}

}  // namespace
}  // namespace ui
