#include "engine/task/waits.h"
#include "features/home/settings/account_transfer.h"
#include "features/home/title/app_close_dialog.h"
#include "features/home/title/background_progress_dialog.h"
#include "features/home/title/graphics_dialog.h"
#include "features/home/title/title_term_dialog.h"
#include "gallery/gallery.h"
#include "proto/player.pb.h"
#include "scene/args/start_args.h"
#include "scene/surroundings.h"
#include "support/record.h"
#include "ui/indicators/loading_progress.h"
#include "world/server/api.h"

namespace {

const gallery::WayToScene loading("loading", nullptr);

engine::Task<std::shared_ptr<scene::AdventureArg>> LoadForEver(uint32_t) {
  ui::LoadingProgress::Instance().ShowManual({.index = 1, .count = 2});
  co_await engine::Never();
  co_return nullptr;
}

TEST_F(Gallery, TitleTips) {
  Open("settings");
  auto& loadScenario = scene::Surroundings::Instance().loadScenario;
  const rx::Guard restored(
      [&loadScenario, original = std::exchange(loadScenario, LoadForEver)] { loadScenario = original; });
  scene::Transition::Jump("intro_loading", std::make_shared<scene::StageArg>(5161002));
  player.Wait(3);
  Look();
}

TEST_F(Gallery, TitleSupport) {
  Open("title");
  Press("supportButton");
  Look();
  Press("inheritButton");
  Look("take-over");
  Press("inheritDialog(Clone)/closeButton");
  Press("dataTransformButton");
  Look("password");
}

TEST_F(Gallery, TitleGraphics) {
  Show<home::GraphicsDialog>().Show();
  Look();
}

TEST_F(Gallery, TitleWorlds) {
  Open("title");
  Press("currentWorldView/button");
  Look();
}

TEST_F(Gallery, TitleTerms) {
  Show<home::TitleTermDialog>();
  Look();
}

TEST_F(Gallery, TitleServiceClosed) {
  Show<home::AppCloseDialog>();
  Look();
}

TEST_F(Gallery, TitleBackgroundBattles) {
  world.ChangeAnswers("/player/list", [now = world.UnixNow()](const auto&) {
    const auto list =
        Record<proto::PlayerList>(R"(players { id: 7 } background_status { on_progress: true loop_cnt: 10 reward {
        reward_list { target_type: 1 target_id: 5001 quantity: 12 } reward_list { target_type: 4 quantity: 30 } } })");
    return std::optional(world::RecordAnswer(list.SerializeAsString(), now));
  });
  Open("title");
  Press("tapScreen");
  Press("AgreeButton");
  Press("positiveButton");
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "0/10") > 0; }, "the dialog");
  Look();
}

TEST_F(Gallery, TitleTransferCode) {
  Show<home::DataInheritInputPasswordResultDialog>();
  Look();
}

}  // namespace
