// Battles that were left open when the client starts.

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "engine/loop/frame_loop.h"
#include "features/home/title/background_progress_dialog.h"
#include "features/home/title/battle_resume_presenter.h"
#include "features/home/title/entry_services.h"
#include "proto/battle_result.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/args/battle_resume_scene_args.h"
#include "support/record.h"

namespace home {
namespace {

TEST(BackgroundBattle, TakesAsLongAsItHasTakenSoFar) {
  constexpr int64_t kStart = 1'700'000'000;
  const struct {
    const char* status;
    int seconds;
    std::optional<engine::TimeSpan> left;
  } cases[] = {{"reward { total: 0 } loop_cnt: 10", 90, std::nullopt},
               {"reward { total: 3 } loop_cnt: 10", 90, engine::TimeSpan(0, 3, 30)},
               {"reward { total: 1 } loop_cnt: 101", 3600, engine::TimeSpan(100, 0, 0)},
               {"reward { total: 5 } loop_cnt: 3", 90, engine::TimeSpan()}};
  for (const auto& [text, seconds, left] : cases) {
    auto status = Record<proto::BackgroundStatus>(text);
    status.set_start_ts(kStart);
    EXPECT_EQ(RemainingTime(status, app::AppDateTime::FromUnixTime(kStart + seconds)), left) << text;
  }
}

struct BattleResume : testing::Test {
  BattleResume() {
    EntryServices::Current().resumeBattle = [this](const std::string& roomId, BattleResumePresenter&) {
      rooms.push_back(roomId);
      return rx::Disposable([this] { ++ended; });
    };
    subscriptions << scene::Transition::ObserveTransition().Subscribe(
        [this](const scene::TransitionArg& next) { scenes.push_back(next.nextScene); });
  }
  ~BattleResume() override {
    EntryServices::Current() = {};
    app::Hanger::ResetProcessState();
  }

  // What the login brings.
  static void Store(const std::string& battle) {
    app::StoredContext::Instance().Merge(
        std::make_shared<const proto::StoredData>(Record<proto::StoredData>("battle_member { " + battle + " }")));
  }

  engine::FrameLoop loop;
  rx::CompositeDisposable subscriptions;
  std::vector<std::string> rooms, scenes;
  int ended = 0;
};

TEST_F(BattleResume, AsksOnlyForOpenBattles) {
  EXPECT_FALSE(BattleResumePresenter().ResumeAsync().Get());
  Store("room_id: 'arena' status: 'close'");
  EXPECT_FALSE(BattleResumePresenter().ResumeAsync().Get());
  EXPECT_THAT(rooms, testing::IsEmpty());
}

TEST_F(BattleResume, GoesBackUnlessItHasFailedBefore) {
  Store("room_id: 'arena' status: 'open'");
  const auto battle = std::make_shared<scene::BattleSceneArgs>(scene::BattlePlayer(), nullptr);
  {
    BattleResumePresenter presenter;
    const auto resumed = presenter.ResumeAsync();
    EXPECT_FALSE(resumed.IsDone());
    presenter.Fail();
    presenter.Succeed(battle);
    EXPECT_FALSE(resumed.Get());
    EXPECT_THAT(scenes, testing::IsEmpty());
  }
  EXPECT_EQ(ended, 1);
  BattleResumePresenter presenter;
  const auto resumed = presenter.ResumeAsync();
  presenter.Succeed(battle);
  EXPECT_TRUE(resumed.Get());
  EXPECT_THAT(scenes, testing::ElementsAre("battle_resume_branch"));
}

}  // namespace
}  // namespace home
