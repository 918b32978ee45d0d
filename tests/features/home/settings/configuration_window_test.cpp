#include "features/home/settings/configuration_window.h"

#include "app/settings/sound_volumes.h"
#include "engine/errors.h"
#include "engine/sound/sound_device.h"
#include "features/home/register.h"
#include "features/home/settings/configuration_items.h"
#include "support/heard_sounds.h"
#include "support/pointer.h"
#include "support/temporary_folder.h"
#include "ui/layout_components.h"
#include "ui/sounds/test_sounds.h"
#include "ui/window_test.h"

namespace home {
namespace {

struct ConfigurationWindowTest : ui::WindowTest {
  ConfigurationWindowTest() {
    LoadSaveData();
    ui::RegisterLayoutComponents();
    Register();
  }

  ConfigurationWindow& Open() {
    auto& opened = engine::Build<ConfigurationWindow>();
    opened.Import(app::LoadConfigurations(nullptr));
    loop.Step();
    return opened;
  }
  static ConfigurationItem& Item(const ConfigurationWindow& window, const std::string& key) {
    for (auto* const item : window.Object().GetAllInChildren<ConfigurationItem>()) {
      if (item->Key() == key) return *item;
    }
    throw engine::ArgumentError("There is no control for " + key, "key");
  }

  const support::TemporaryFolder folder;
};

TEST_F(ConfigurationWindowTest, EachSettingHasControl) {
  auto& opened = Open();
  auto others = opened.Export();
  for (auto& [name, value] : others) {
    value = value == "On"                         ? "Off"
            : value == "Off"                      ? "On"
            : name == "Graphics_Quality"          ? "High"
            : name == "Graphics_VfxDisplayPolicy" ? "EnableEnemies"
                                                  : "1";
    EXPECT_NO_THROW(Item(opened, name)) << name;
  }
  opened.Import(others);
  EXPECT_EQ(opened.Export(), others) << "the levels too, though another quality brings its own";
}

TEST_F(ConfigurationWindowTest, QualitySetsItsLevels) {
  auto& opened = Open();
  Item(opened, "Graphics_FrameRateLevel").Import("1");
  Item(opened, "Graphics_Quality").Import("Low");
  Item(opened, "Graphics_FrameRateLevel").Import("1");
  Item(opened, "Graphics_Quality").Import("Highest");
  const auto levels = app::LevelsOfQuality("Highest");
  for (const auto& [name, level] : levels) EXPECT_EQ(Item(opened, name).Export(), level) << name;
}

TEST_F(ConfigurationWindowTest, OnlyPlayersChangesPlaySounds) {
  support::HeardSounds heard;
  Open();
  EXPECT_EQ(heard.cues.size(), 0);
  support::Press("Settings/TabBattle/buttonTab");
  support::Press("BattleResultAuto/toggle");
  EXPECT_EQ(heard.cues.size(), 2);
}

TEST_F(ConfigurationWindowTest, VolumesChangeAtOnce) {
  support::HeardSounds heard;
  auto& opened = Open();
  for (int frame = 0; frame < 5; ++frame) loop.Step();
  EXPECT_THAT(heard.cues, testing::IsEmpty());

  Item(opened, "Sound_Volumes_Bgm").Import("0");
  EXPECT_EQ(engine::SoundDevice::Current().BusVolume("Music"), 0);
  for (const char* volume : {"10", "20", "30"}) Item(opened, "Sound_Volumes_Se").Import(volume);
  for (int frame = 0; frame < 5; ++frame) loop.Step();
  EXPECT_THAT(heard.cues, testing::ElementsAre("test_se")) << "once the player has found the volume";
  EXPECT_EQ(app::SoundVolumes::Restore(), (app::SoundVolumes{.se = 30, .bgm = 0, .voices = 80}));
}

}  // namespace
}  // namespace home
