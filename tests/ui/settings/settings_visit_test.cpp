#include "ui/settings/settings_visit.h"

#include "app/build_information/build_information.h"
#include "app/save_data/save_data.h"
#include "engine/rx/subject.h"
#include "engine/task/waits.h"
#include "net/web_config.h"
#include "proto/nocontent.pb.h"
#include "schema/record.h"
#include "support/http_peer.h"
#include "support/pointer.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;

struct SettingsVisitTest : WindowTest {
  SettingsVisitTest() {
    net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
    for (const char* path : {"/setting/update", "/serialcode/add"})
      server.On(path, {.body = schema::Encode(proto::Nocontent()), .headers = {{"X-Kelpa-Date", "1700000000"}}});
    EXPECT_TRUE(
        support::StepInRealTime(loop, [load = app::SaveData::Instance().LoadAsync()] { return load.IsDone(); }));
  }

  engine::Task<> Visit() {
    const auto set = [this](const char* what) {
      return [this, what](int volume) { heard.push_back(what + std::to_string(volume)); };
    };
    const auto play = [this](const std::string& cue) { heard.push_back(cue); };
    return VisitSettings({.read = [this] { return shown; }, .volumes = volumes, .campaignCodes = codes},
                         {.current = {50, 50, 50},
                          .setSe = set("se "),
                          .setBgm = set("bgm "),
                          .setVoices = set("voices "),
                          .playSe = play,
                          .playVoice = play},
                         left.GetTask());
  }

  const support::TemporaryFolder folder;
  support::HttpPeer server;
  app::Configurations shown;
  rx::Subject<SoundVolumes> volumes;
  rx::Subject<std::string> codes;
  engine::TaskSource<> left;
  std::vector<std::string> heard;
};

TEST_F(SettingsVisitTest, KeepsWhatIsShownWhenThePlayerLeaves) {
  shown = app::LoadConfigurations(nullptr);
  shown["BattleResultAuto"] = "Off";
  shown["Notifications_All"] = "On";
  const auto visit = Visit();
  loop.Step(1);
  EXPECT_TRUE(app::SaveData::Instance().GetData(app::SaveDataKey::ConfigurationsBattleResultAuto, true));
  left.SetResult();
  EXPECT_FALSE(app::SaveData::Instance().GetData(app::SaveDataKey::ConfigurationsBattleResultAuto, true));
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return visit.IsDone(); }));
  ASSERT_EQ(server.Calls().size(), 1u);
  EXPECT_TRUE(server.Calls()[0].body.starts_with("push_all=1&"));
}

TEST_F(SettingsVisitTest, VolumesAreHeardOnceTheSliderRests) {
  const auto visit = Visit().Owned();
  for (const int se : {60, 50}) {
    volumes.OnNext({.se = se, .bgm = 40, .voices = 50});
    loop.Step();
  }
  EXPECT_THAT(heard, ElementsAre("bgm 40", "bgm 40"));
  heard.clear();
  for (int frame = 0; frame < 5; ++frame) loop.Step();
  EXPECT_THAT(heard, ElementsAre("se 50", "test_se")) << "the voices did not change";
  visit.Dispose();
  left.SetResult();
  EXPECT_TRUE(server.Calls().empty()) << "who doesn't leave as usual changes nothing";
}

TEST_F(SettingsVisitTest, CodesAreTakenOneAtATime) {
  const auto visit = Visit().Owned();
  codes.OnNext("ONE");
  codes.OnNext("TWO");
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return !server.Calls().empty(); }));
  EXPECT_EQ(server.Calls().size(), 1u);
  EXPECT_EQ(server.Calls()[0].body, "code=ONE");
  visit.Dispose();
}

}  // namespace
}  // namespace ui
