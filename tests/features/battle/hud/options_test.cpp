#include "app/save_data/save_data.h"
#include "engine/scene/build.h"
#include "engine/ui/canvas.h"
#include "features/battle/battle_test.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/options/option_interactor.h"
#include "features/battle/hud/options/option_presenter.h"
#include "proto/enum_battle.pb.h"
#include "support/pointer.h"

namespace battle {
namespace {

using app::SaveDataKey;
using figures::CameraType;

int Stored(int key) { return app::SaveData::Instance().GetData(static_cast<SaveDataKey>(key), -1); }

struct BattleOptions : BattleTest {
  BattleOptions() { view.OnChangeSafeMode(false); }

  // Sends the latest input back, as the server does.
  void Echo(EvCode code) { Receive(code, Sent(code).back().Cast<uint8_t>()); }
  // A click disables the buttons for a moment.
  void Tap(const char* button) {
    support::Press(button);
    for (int frame = 0; frame < 60; ++frame) loop.Step();
  }
  bool IsUsable(const char* button) { return engine::Part<engine::Button>(view, button).IsUsable(); }

  rx::ReactiveProperty<CameraType> camera{CameraType::Dynamic2};
  BattleOptionView& view =
      engine::Build<BattleOptionView>({.parent = &engine::SceneObject::Make("screen").Add<engine::Canvas>().Object(),
                                       .layout = engine::Layout::Parse(R"({ "@at": "MiddleCenter" })")});
  OptionModel model{true, 1};
  OptionPresenter presenter{
      input,
      view,
      {camera, [this] { camera = CameraType::Static; }, [this] { camera = CameraType::Dynamic2; }},
      proto::ContentsType::Story};
  OptionInteractor interactor{presenter, model};
};

TEST_F(BattleOptions, AutoModeChangesWithTheServersEcho) {
  for (const auto next : {AutoMode::FullAutoSwitchOff, AutoMode::FullAutoSwitchOn, AutoMode::SemiAuto}) {
    Tap("autoButton");
    EXPECT_NE(model.AutoMode(), next);
    Echo(EvCode::AutoModeInput);
    EXPECT_EQ(model.AutoMode(), next);
    EXPECT_EQ(Stored(1200), static_cast<int>(next));
  }
}

TEST_F(BattleOptions, NewAutoModeIsExplained) {
  const auto& note = engine::Part<FadingText>(view, "autoNote");
  interactor.Sync();
  Echo(EvCode::AutoModeInput);
  EXPECT_FALSE(note.IsShown());
  Tap("autoButton");
  Echo(EvCode::AutoModeInput);
  EXPECT_TRUE(note.IsShown());
}

TEST_F(BattleOptions, SpeedChangesTheTimeScale) {
  const auto& guide = engine::Part<engine::SceneObject>(view, "speedEffectFirstGuide");
  EXPECT_TRUE(guide.IsActive());
  for (const float scale : {1.5f, 2.f, 1.f}) {
    Tap("speedButton");
    Echo(EvCode::SpeedInput);
    EXPECT_EQ(figures::TimeManager::GlobalScale(), scale);
    EXPECT_FALSE(guide.IsActive());
  }
}

TEST_F(BattleOptions, SpeedOfTheMasterClientIsNotSavedByOthers) {
  OptionModel joined(true, 1);
  joined.SetHighSpeed(HighSpeed::High, /*isOwnChoice=*/false);
  EXPECT_EQ(joined.HighSpeed(), HighSpeed::High);
  EXPECT_EQ(OptionModel(true, 1).HighSpeed(), HighSpeed::Normal);
}

TEST_F(BattleOptions, OptionsAreSavedForEachContentExceptManual) {
  app::SaveData::Instance().SetData(SaveDataKey::ConfigurationsBattleSettingsHoldingEachContents, true);
  OptionModel story(true, 1);
  story.SetAutoMode(AutoMode::Manual);
  story.SetHighSpeed(HighSpeed::High, /*isOwnChoice=*/true);
  EXPECT_EQ(Stored(1221), 1);
  EXPECT_EQ(Stored(1253), 2);
  EXPECT_EQ(OptionModel(true, 1).HighSpeed(), HighSpeed::High);
  EXPECT_EQ(OptionModel(false, 1).HighSpeed(), HighSpeed::Normal);
  EXPECT_EQ(OptionModel(true, 3).HighSpeed(), HighSpeed::Normal);
}

TEST_F(BattleOptions, CameraButtonIsDisabledForBosses) {
  Tap("cameraButton");
  EXPECT_EQ(camera.Value(), CameraType::Static);
  EXPECT_TRUE(app::SaveData::Instance().GetData(SaveDataKey::CameraTypeStatic, false));
  Tap("cameraButton");
  EXPECT_EQ(camera.Value(), CameraType::Dynamic2);

  camera = CameraType::Boss;
  view.OnChangeSafeMode(true);
  EXPECT_FALSE(IsUsable("menuButton"));
  view.OnChangeSafeMode(false);
  EXPECT_TRUE(IsUsable("menuButton"));
  EXPECT_FALSE(IsUsable("cameraButton"));
}

}  // namespace
}  // namespace battle
