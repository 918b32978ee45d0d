#include "features/home/settings/support_dialog.h"

#include "app/accounts/owner.h"
#include "app/build_information/build_information.h"
#include "app/save_data/save_data.h"
#include "app/settings/graphics_settings.h"
#include "engine/errors.h"
#include "loopback/http_host.h"
#include "net/web_config.h"
#include "proto/account.pb.h"
#include "scene/navigation/transition.h"
#include "schema/record.h"
#include "support/pointer.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"
#include "ui/alerts/error_alerts.h"
#include "ui/resident_view.h"
#include "ui/web/web_view_window.h"
#include "ui/window_test.h"

namespace home {
namespace {

using app::GraphicsSettings;
using testing::IsEmpty;

struct SupportDialogTest : ui::WindowTest {
  SupportDialogTest() {
    net::ErrorDialogs::Use(std::make_shared<ui::ErrorAlerts>());
    net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
    server.On("/account/reset",
              {.body = schema::Encode(proto::AccountAuthorize()), .headers = {{"X-Kelpa-Date", "1700000000"}}});
    LoadSaveData();
    subscriptions << scene::SoftReset::ObserveSoftReset().Subscribe([this](auto) { ++restarts; });
  }

  void Open() {
    SupportDialog::Open(dialog);
    loop.Step();
  }
  bool Appears(const char* name) {
    return support::StepInRealTime(loop, [name] {
      try {
        support::TouchablePoint(support::FindVisible(name));
        return true;
      } catch (const engine::InvalidOperation&) {
        return false;
      }
    });
  }

  const support::TemporaryFolder folder;
  loopback::HttpHost server;
  const SupportDialog& dialog = ui::ResidentView<SupportDialog>();
  rx::CompositeDisposable subscriptions;
  int restarts = 0;
};

TEST_F(SupportDialogTest, OpeningKeepsFrameRate) {
  GraphicsSettings::ChangeTier(2);
  GraphicsSettings::ChangeFrameRate(15);
  Open();
  EXPECT_EQ(GraphicsSettings::FrameRate(), 15);
  support::Press("clickListener");
  EXPECT_EQ(GraphicsSettings::CurrentTier(), 0);
  EXPECT_NE(GraphicsSettings::FrameRate(), 15);
}

TEST_F(SupportDialogTest, CopiesIdentifier) {
  Open();
  support::Press("copyButton");
  EXPECT_EQ(services.system->clipboard, app::Owner::GetDigest())
      << "the identifier itself would allow others to log in";
}

TEST_F(SupportDialogTest, OpensWebPages) {
  Open();
  for (const char* page : {"showTermButton", "newsButton"}) {
    support::Press(page);
    loop.Step();
    ASSERT_EQ(Shown<ui::WebViewWindow>().size(), 1u) << page;
    Shown<ui::WebViewWindow>().front()->Hide();
    loop.Step();
  }
}

TEST_F(SupportDialogTest, UserDataIsDeletedOnlyAfterConfirmation) {
  Open();
  support::Press("deleteUserDataButton");
  ASSERT_TRUE(Appears("negativeButton"));
  support::Press("negativeButton");
  loop.Step(1);
  EXPECT_THAT(server.Calls(), IsEmpty());

  app::SaveData::Instance().SetData(app::SaveDataKey::UseTermRevKey, 1);
  support::Press("deleteUserDataButton");
  ASSERT_TRUE(Appears("positiveButton"));
  support::Press("positiveButton");
  ASSERT_TRUE(support::StepInRealTime(loop, [this] { return !server.Calls().empty(); }));
  EXPECT_EQ(server.Calls().front().body, "uuid=" + app::Owner::GetGuid().ToString());
  ASSERT_TRUE(Appears("positiveButton"));
  EXPECT_FALSE(app::SaveData::Instance().IsExistData(app::SaveDataKey::UseTermRevKey));
  EXPECT_EQ(restarts, 0);
  support::Press("positiveButton");
  EXPECT_TRUE(support::StepInRealTime(loop, [this] { return restarts == 1; }));
}

}  // namespace
}  // namespace home
