#include "app/settings/graphics_settings.h"
#include "engine/ui/button.h"
#include "features/home/title/app_close_dialog.h"
#include "features/home/title/graphics_dialog.h"
#include "features/home/title/title_term_dialog.h"
#include "pmaster/system.pb.h"
#include "support/master.h"
#include "support/pointer.h"
#include "support/temporary_folder.h"
#include "ui/controls/radio_button_group.h"
#include "ui/resident_view.h"
#include "ui/tweens/tween_invoker_for_window.h"
#include "ui/web/web_view_window.h"
#include "ui/window_test.h"

namespace home {
namespace {

using testing::ElementsAre;

struct TitleDialogs : ui::WindowTest {};

TEST_F(TitleDialogs, FirstCurrentFlagClosesService) {
  const std::string always = " open_date: '0' close_date: 'f665ba70' }", never = " open_date: '0' close_date: '1' }";
  const std::string flag = "constant { key: 'app_close_flag' ";
  const std::pair<std::string, bool> cases[] = {
      {"constant { key: 'other' value: '1'" + always, false},
      {flag + "value: '1'" + always, true},
      {flag + "value: '1'" + never, false},
      {flag + "value: '1' priority: 2" + always + flag + "value: '0' priority: 1" + always, false},
      {flag + "value: '0' priority: 2" + always + flag + "value: '1' priority: 1" + always, true}};
  for (const auto& [tables, isClosed] : cases) {
    const support::MasterInTest master(tables);
    EXPECT_EQ(AppCloseDialog::ShouldOpen(), isClosed) << tables;
  }
}

TEST_F(TitleDialogs, OpeningTermsKeepsDialogOpen) {
  const auto& original = ui::ResidentView<TitleTermDialog>();
  const std::pair<const char*, bool> answers[] = {
      {"AgreeButton", true}, {"DisagreeButton", false}, {"closeButton", false}};
  for (const auto& [button, agrees] : answers) {
    std::vector<bool> results;
    const auto dialog = ui::ClosableDialog<TitleTermDialog>::Builder(original)
                            .SetButtonAction([&results](bool result) { results.push_back(result); })
                            .SetAnimation(ui::DontMove)
                            .BuildOnWindow();
    loop.Step();
    for (const char* page : {"ShowTermButton", "ShowPrivacyPolicyButton"}) {
      support::Press(page);
      loop.Step();
      ASSERT_EQ(Shown<ui::WebViewWindow>().size(), 1u) << page;
      Shown<ui::WebViewWindow>().front()->Hide();
      loop.Step();
    }
    EXPECT_FALSE(dialog->IsDisposed());
    support::Press(button);
    EXPECT_THAT(results, ElementsAre(agrees)) << button;
    EXPECT_TRUE(dialog->IsDisposed());
    loop.Step();
  }
}

TEST_F(TitleDialogs, GraphicsDialogWarnsOfTooHighQuality) {
  const support::TemporaryFolder folder;
  LoadSaveData();
  services.device->memoryMegabytes = 1024;
  auto& dialog = engine::Build<GraphicsDialog>();
  int decisions = 0;
  rx::CompositeDisposable subscriptions;
  subscriptions << dialog.ObserveDecided().Subscribe([&](auto) { ++decisions; });
  loop.Step();
  dialog.Show();
  loop.Step();
  const auto press = [&](const char* path) { engine::Part<engine::Button>(dialog, path).Click(); };
  const auto& warning = engine::Part<engine::SceneObject>(dialog, "warning");
  EXPECT_FALSE(warning.IsActive());
  EXPECT_FALSE(engine::Part<engine::Button>(dialog, "buttons/radioButtons/3/clickListener").IsInteractable());
  press("buttons/radioButtons/1/clickListener");
  EXPECT_TRUE(warning.IsActive());
  press("decideButton");
  EXPECT_EQ(app::GraphicsSettings::CurrentTier(), 1);
  EXPECT_EQ(decisions, 1);
  EXPECT_FALSE(engine::Part<ui::TweenInvokerForWindow>(dialog, "Main").Object().IsActive());
}

TEST_F(TitleDialogs, GraphicsDialogKeepsCurrentSettings) {
  const support::TemporaryFolder folder;
  LoadSaveData();
  app::GraphicsSettings::ChangeTier(1);
  app::GraphicsSettings::ChangeFrameRate(24);
  auto& dialog = engine::Build<GraphicsDialog>();
  dialog.Show();
  loop.Step();
  EXPECT_TRUE(engine::Part<ui::RadioButton>(dialog, "buttons/radioButtons/1").IsSelected());
  engine::Part<engine::Button>(dialog, "decideButton").Click();
  EXPECT_EQ(app::GraphicsSettings::CurrentTier(), 1);
  EXPECT_EQ(app::GraphicsSettings::FrameRate(), 24);
}

}  // namespace
}  // namespace home
