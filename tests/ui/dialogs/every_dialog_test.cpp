// Opens every dialog of this module and answers it in each possible way.

#include "app/busy/shared_interactable_mask.h"
#include "scene/back_key_event.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/confirmations/items_dialog.h"
#include "ui/confirmations/scene_jump_dialog.h"
#include "ui/confirmations/sell_dialog.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/dialogs/confirm_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/quantities/quantity_dialog.h"
#include "ui/resident_view.h"
#include "ui/window_test.h"

namespace ui {
namespace {

struct ChoiceView : ClosableDialogView<int> {
  void Created() override {
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(1); });
  }
};
struct QuantityView : ConfirmDialogView<int> {
  void Created() override {
    subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(5); });
  }
};

using Dialog = std::shared_ptr<BaseDialog>;
using Answer = std::function<void()>;

template <class TDialog>
Dialog OpenWithButtons(Answer answer) {
  return typename TDialog::Builder()
      .SetNegativeButton("no", answer)
      .SetPositiveButton("yes")
      .SetBackKeyButton(BackKeyButton::Negative)
      .BuildOnWindow();
}

struct Case {
  const char* name;
  // Opens the dialog. `answer` is the action of the button that the back key also presses.
  std::function<Dialog(Answer answer)> open;
  const char* button;
};

const Case kDialogs[] = {
    {"OpenOk", [](Answer answer) -> Dialog { return OpenOk("body", answer); }, "positiveButton"},
    {"OpenOkCancel", [](Answer answer) -> Dialog { return OpenOkCancel("body", Answer(), answer); }, "negativeButton"},
    {"AlertDialog",
     [](Answer answer) -> Dialog {
       return AlertDialog::Builder()
           .SetNeutralButton("neutral", answer)
           .SetBackKeyButton(BackKeyButton::Neutral)
           .BuildOnWindow();
     },
     "neutralButton"},
    {"ClosableDialog",
     [](Answer answer) -> Dialog {
       return ClosableDialog<ChoiceView>::Builder(ResidentView<ChoiceView>())
           .SetButtonAction([answer](int) { answer(); })
           .BuildOnWindow();
     },
     "closeButton"},
    {"ConfirmDialog",
     [](Answer answer) -> Dialog {
       return ConfirmDialog<QuantityView>::Builder(ResidentView<QuantityView>())
           .SetNegativeButton(answer)
           .BuildOnWindow();
     },
     "negativeButton"},
    {"ConfirmSell", OpenWithButtons<ConfirmSellDialog>, "negativeButton"},
    {"ConfirmCurrency", OpenWithButtons<ConfirmCurrencyDialog>, "negativeButton"},
    {"ConfirmCurrencyComplex", OpenWithButtons<ConfirmCurrencyComplexDialog>, "negativeButton"},
    {"ConfirmReceiveItem", OpenWithButtons<ConfirmReceiveItemDialog>, "negativeButton"},
    {"ConfirmSceneJump", OpenWithButtons<ConfirmSceneJumpDialog>, "negativeButton"},
    {"SelectQuantity",
     [](Answer answer) -> Dialog {
       return SelectItemQuantity({.name = "Sword", .max = 3}, [answer](int) { answer(); });
     },
     "closeButton"},
};

class EveryDialog : public WindowTest, public testing::WithParamInterface<Case> {
 protected:
  Dialog Open() {
    const auto dialog = GetParam().open([this] { ++answers; });
    loop.Step();
    return dialog;
  }
  void ExpectGone(const Dialog& dialog) {
    loop.StepUntil([&] { return dialog->IsDisposed(); }, 60);
    EXPECT_TRUE(dialog->IsDisposed());
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    answers = 0;
    scene::BackKeyEvent::Press();
    EXPECT_EQ(answers, 0);
  }

  const engine::LogCapture log;  // the pictures are missing
  int answers = 0;
};

TEST_P(EveryDialog, ButtonAnswersIt) {
  const auto dialog = Open();
  support::Press(GetParam().button);
  EXPECT_EQ(answers, 1);
  ExpectGone(dialog);
}

TEST_P(EveryDialog, BackKeyAnswersIt) {
  const auto dialog = Open();
  scene::BackKeyEvent::Press();
  EXPECT_EQ(answers, 1);
  ExpectGone(dialog);
}

TEST_P(EveryDialog, CanBeRemovedWithoutAnAnswer) {
  const auto dialog = Open();
  dialog->Dispose();
  EXPECT_EQ(answers, 0);
  ExpectGone(dialog);
}

INSTANTIATE_TEST_SUITE_P(, EveryDialog, testing::ValuesIn(kDialogs), [](const auto& info) { return info.param.name; });

using DialogAnswer = WindowTest;

TEST_F(DialogAnswer, IsTheViewsResult) {
  const auto answer = [this](const auto& builder, const char* button) {
    const auto question = AnswerOf(builder.BuildOnWindow());
    Wait(1);
    support::Press(button);
    Wait(1);
    return question.Get();
  };
  const ConfirmDialog<QuantityView>::Builder quantity(ResidentView<QuantityView>());
  EXPECT_EQ(answer(quantity, "positiveButton"), 5);
  EXPECT_EQ(answer(quantity, "negativeButton"), std::nullopt);
  EXPECT_EQ(answer(ClosableDialog<ChoiceView>::Builder(ResidentView<ChoiceView>()), "closeButton"), 1);
}

}  // namespace
}  // namespace ui
