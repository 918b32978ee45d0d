#include "app/build_information/server_information.h"
#include "app/save_data/save_data.h"
#include "assets/resource_context.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "features/home/title/world_select_dialog.h"
#include "loopback/http_host.h"
#include "net/web_config.h"
#include "pcommon/common.pb.h"
#include "proto/player.pb.h"
#include "schema/record.h"
#include "support/expected_error.h"
#include "support/fake_error_dialogs.h"
#include "support/pointer.h"
#include "support/real_time.h"
#include "support/record.h"
#include "support/temporary_folder.h"
#include "ui/resident_view.h"
#include "ui/window_test.h"

namespace home {
namespace {

using loopback::HttpAnswer;
using testing::ElementsAre;

struct WorldSelectTest : ui::WindowTest {
  WorldSelectTest() {
    LoadSaveData();
    const auto& icons = assets::ResourceContext::Instance();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return icons.IsLoadedCommonResources(); }));
    const engine::HttpHeaders headers = {{"X-Kelpa-Date", "1700000000"}, {"Content-Type", "application/x-protobuf"}};
    const auto refuses = [&](const char* error) {
      return HttpAnswer{.status = 400, .body = schema::Encode(Record<pcommon::Error>(error)), .headers = headers};
    };
    const auto exist = Record<proto::PlayerExist>("player { nickname: 'Mira' job_id: 1 job_level: 12 power: 4210 }");
    const auto nobody = Record<proto::PlayerExist>("error { code: 1013 } worldDescription: 'Young'");
    worlds[0].On("/account/exist", {.body = schema::Encode(exist), .headers = headers});
    worlds[1].On("/account/exist", refuses("level: 2"));
    worlds[2].On("/account/exist", {.body = schema::Encode(nobody), .headers = headers});
    worlds[3].On("/account/exist", {.hangsUp = true});

    app::World group{.name = "group"};
    for (uint32_t i = 0; i < std::size(worlds); ++i)
      group.apiDomains.push_back({i + 1, worlds[i].Url(), std::to_string(65000000 + i)});
    app::ServerInformation::Instance() = app::ServerInformation({group});
    app::ServerInformation::Instance().SetWorld("group", 2);
  }

  void Open() {
    ui::ClosableDialog<WorldSelectDialog>::Builder(ui::ResidentView<WorldSelectDialog>(),
                                                   [](WorldSelectDialog& view) { return view.Setup(); })
        .SetButtonAction([this](uint32_t number) { results.push_back(number); })
        .SetAnimation(ui::DontMove)
        .BuildOnWindow();
  }

  void WaitForAnswers() {
    const std::vector<std::string> onlyOneIsEmpty = {"Title/WorldPlayerEmpty"};
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return Shown("messageText") == onlyOneIsEmpty; }));
  }

  // Returns the visible texts of all rows.
  std::vector<std::string> Shown(const char* name) const {
    std::vector<std::string> texts;
    for (const engine::Graphic* const graphic : engine::DrawingOrder()) {
      const auto* const text = dynamic_cast<const engine::Text*>(graphic);
      if (text && graphic->Object().Name() == name) texts.push_back(text->String());
    }
    return texts;
  }

  const support::TemporaryFolder folder;
  const support::ExpectedError unanswered{"/account/exist", support::ExpectedError::May};
  loopback::HttpHost worlds[4];
  std::vector<uint32_t> results;
};

TEST_F(WorldSelectTest, ShowsPlayerOfEachWorld) {
  Open();
  WaitForAnswers();
  EXPECT_THAT(Shown("playerPower"), ElementsAre("4,210"));
  EXPECT_THAT(Shown("descriptionText"),
              ElementsAre("Title/WorldDescriptionDefault", "Young", "Title/WorldDescriptionDefault"));
  EXPECT_THAT(Shown("maintenance"), ElementsAre("Title/WorldMaintenance", "Title/WorldMaintenance"))
      << "one is under maintenance, one doesn't answer";
  support::Press("button");
  EXPECT_THAT(results, ElementsAre(1));
}

TEST_F(WorldSelectTest, ClosingSelectsNothing) {
  Open();
  loop.Step();
  support::Press("closeButton");
  EXPECT_THAT(results, ElementsAre(0));
}

TEST_F(WorldSelectTest, MissingNetworkShowsOneError) {
  const auto dialogs = support::FakeErrorDialogs::Use();
  services.device->reachability = engine::Reachability::None;
  Open();
  services.device->reachability = engine::Reachability::LocalNetwork;  // the network is back for the next try
  WaitForAnswers();
  EXPECT_THAT(Shown("playerPower"), ElementsAre("4,210"));
  EXPECT_THAT(dialogs->shown, ElementsAre("ServerError/BodyNotReachable"));
}

}  // namespace
}  // namespace home
