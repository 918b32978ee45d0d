// Tests of the settings screen, from the touch to the request.

#include <gmock/gmock.h>

#include <algorithm>

#include "app/save_data/save_data.h"
#include "engine/ui/input_field.h"
#include "scene/navigation/transition.h"
#include "support/journey.h"
#include "support/pointer.h"
#include "support/real_time.h"

namespace {

using app::SaveDataKey;
using testing::HasSubstr;

struct SettingsScreen : testing::Test, support::Journey {
  SettingsScreen() {
    player.WalkHome();
    scene::Transition::Jump("settings");
  }

  // Waits for the request of that path and number, and returns its form.
  std::string WaitForRequest(const std::string& path, int number = 1) {
    std::string form;
    support::StepInRealTime(loop, [&] {
      const auto calls = world.Server().Calls();
      const auto found =
          std::ranges::find_if(calls, [&](const auto& c) { return c.path == path && c.number == number; });
      if (found != calls.end()) form = found->body;
      return !form.empty();
    });
    return form;
  }
};

TEST_F(SettingsScreen, SavesWhenThePlayerLeaves) {
  player.Press("Battle and news/buttonTab");
  support::Press("BattleResultAuto/toggle");
  player.Press("Notifications/buttonTab");
  support::Press("Notifications_All/toggle");
  EXPECT_TRUE(app::SaveData::Instance().GetData(SaveDataKey::ConfigurationsBattleResultAuto, true)) << "not yet";

  player.Press("back");
  EXPECT_THAT(WaitForRequest("/setting/update"), HasSubstr("push_all=0"));
  EXPECT_FALSE(app::SaveData::Instance().GetData(SaveDataKey::ConfigurationsBattleResultAuto, true));
}

TEST_F(SettingsScreen, SavesWhenThePlayerGoesBackToTheTitle) {
  player.Press("Battle and news/buttonTab");
  support::Press("BattleResultAuto/toggle");
  scene::SoftReset::Exec();
  EXPECT_FALSE(app::SaveData::Instance().GetData(SaveDataKey::ConfigurationsBattleResultAuto, true));
}

TEST_F(SettingsScreen, ShowsTheResultOfACampaignCode) {
  std::vector<std::string> answers;
  player.sees = [&](const journey::Sight& sight) { answers.push_back(sight.says); };
  player.Press("Account/buttonTab");
  auto& field = *support::FindVisible("codeInputField").Get<engine::InputField>();
  const auto use = [&](const char* code) {
    field.SetText(code);
    player.Press("campaignCode/buttonToSubmit");
    player.Press("positiveButton");
  };
  use("BAD");
  use(" WELCOME ");  // copied with blanks around it
  EXPECT_THAT(answers, testing::ElementsAre(HasSubstr("can't be used"), HasSubstr("Thank you")));
}

}  // namespace
