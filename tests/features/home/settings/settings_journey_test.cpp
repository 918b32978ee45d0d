#include "app/save_data/save_data.h"
#include "engine/device/services.h"
#include "support/journey_test.h"

namespace home {
namespace {

struct SettingsJourney : support::JourneyTest {};

TEST_F(SettingsJourney, SettingsAreSavedWhenClientCloses) {
  constexpr auto kShowsChat = app::SaveDataKey::ConfigurationsShowFeedChat;
  Open("settings");
  Press("Battle and news/buttonTab");
  Press("ShowFeedChat");  // a tap anywhere in the row toggles it
  Press("Notifications/buttonTab");
  Press("Notifications_All/toggle");
  engine::AppServices().life.Quit();
  EXPECT_FALSE(app::SaveData::Instance().GetData(kShowsChat, true));
  WaitUntil([this] { return Stored().setting().push_all() == 0; });
}

}  // namespace
}  // namespace home
