#include "ui/alerts/alert_countdown.h"

#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/alerts/notification_driver.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;

class CountdownTest : public WindowTest {
 protected:
  std::vector<std::string> Run(AlertDialogCountdown& countdown) {
    AlertDialog::Builder builder([&](AlertDialogView& view) { return countdown.Start(view); });
    const auto dialog = builder.SetBackKeyButton(BackKeyButton::Ignore).BuildOnWindow();
    countdown.OnCompleted([&, dialog] { ++ends, dialog->Close(); });
    std::vector<std::string> bodies;
    loop.StepUntil([&] {
      const std::string body = ShownText<AlertDialogView>("body");
      if (!body.empty() && (bodies.empty() || bodies.back() != body)) bodies.push_back(body);
      return dialog->IsDisposed();
    });
    return bodies;
  }
  int ends = 0;
};

TEST_F(CountdownTest, RunsItsActionOnceAtTheEnd) {
  AlertDialogCountdown countdown("{0} left", 3);
  EXPECT_THAT(Run(countdown), ElementsAre("3 left", "2 left", "1 left"));
  AlertDialogCountdown none("{0} left", 0);
  EXPECT_THAT(Run(none), ElementsAre()) << "is over before it could be read";
  EXPECT_EQ(ends, 2);
}

TEST_F(CountdownTest, TaskWaitsUntilTheMessageWasSeen) {
  NotificationDriverByAlertDialog driver;
  auto telling = driver.Drive(app::Term("News"));
  Wait(0.5);
  EXPECT_FALSE(telling.IsDone());
  support::Press("neutralButton");
  EXPECT_TRUE(loop.StepUntil([&] { return telling.IsDone(); }, 60));

  telling = driver.Drive(app::Term("News"));
  Wait(0.5);
  telling = {};
  EXPECT_TRUE(Shown<AlertDialogView>().empty());
}

}  // namespace
}  // namespace ui
