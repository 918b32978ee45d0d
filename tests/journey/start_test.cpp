// Tests of the way from the start to the home field, by touches alone.

#include <gmock/gmock.h>
#include <malloc.h>

#include <atomic>
#include <set>
#include <thread>

#include "app/text/localized_format_string.h"
#include "assets/downloads/storage.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_world.h"
#include "engine/scene/scenes.h"
#include "engine/ui/button.h"
#include "game/game.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"
#include "scene/navigation/transition.h"
#include "support/expected_error.h"
#include "support/journey.h"
#include "support/pointer.h"

namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;
using testing::ElementsAre;

struct StartTest : testing::Test, support::Journey {
  StartTest() {
    player.sees = [this](const journey::Sight& sight) {
      if (sight.screen != "arrival") screens.push_back(sight.screen);
    };
  }
  std::vector<std::string> screens;
};

TEST_F(StartTest, LeadsFromTheStartToTheHomeField) {
  player.WalkHome();
  EXPECT_THAT(screens, ElementsAre("title", "terms", "question", "question", "home"));

  // The second time no terms and no download are asked for.
  screens.clear();
  scene::SoftReset::Exec();
  player.GoOn();
  EXPECT_THAT(screens, ElementsAre("title", "home"));

#if !__has_feature(address_sanitizer)  // it has its own allocator
  const auto heap = mallinfo2();
  EXPECT_LT(heap.uordblks + heap.hblkhd, 50'000'000u) << "bytes";
#endif
}

TEST_F(StartTest, HasAWayBackAtEachQuestion) {
  game::Start();
  for (const char* button : {"tapScreen", "DisagreeButton", "tapScreen", "AgreeButton", "positiveButton"})
    player.Press(button);
  screens.clear();
  player.Press("negativeButton");  // declines the download
  player.GoOn();
  EXPECT_THAT(screens, ElementsAre("title", "question", "home"));
}

TEST_F(StartTest, GoesOnOnceAFullDiskHasRoom) {
  const support::ExpectedError errors("Not a directory");
  engine::AppFolders().persistent = folder / "full/client";
  engine::ReplaceFile(folder / "full", "no folder can be made here");
  game::Start();
  player.Press("tapScreen");
  player.WaitUntil([] { return journey::FindTouchable("positiveButton") != nullptr; });
  EXPECT_THAT(journey::VisibleTexts(), testing::Contains(testing::HasSubstr("Is there enough room")));
  std::filesystem::remove(folder / "full");
  player.GoOn();
}

TEST_F(StartTest, DownloadDoesNotWaitForTipPictures) {
  game::Start();
  for (const char* button : {"tapScreen", "AgreeButton", "positiveButton"}) player.Press(button);
  std::set<std::string> hints;
  for (const auto* tip : master::TipsMaster::FindAllByViewType(master::TipsMaster::ViewType::Download))
    hints.insert(assets::Storage::Instance().FileOf(tip->resource_id()).filename());
  const auto isSilent = std::make_shared<std::atomic<bool>>(true);
  const auto others = std::make_shared<std::atomic<int>>(0);
  world.ChangeAnswers("", [=](const HttpCall& call) -> std::optional<HttpAnswer> {
    const bool isHint = hints.contains(call.path.substr(call.path.rfind('/') + 1));
    if (!isHint && call.path.starts_with("/resources/")) ++*others;
    while (isHint && *isSilent) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return std::nullopt;
  });
  const rx::Guard heard([isSilent] { *isSilent = false; });
  player.Press("positiveButton");
  player.WaitUntil([&] { return *others > 10; });
  *isSilent = false;
  player.GoOn();
  EXPECT_EQ(screens.back(), "home");
}

TEST_F(StartTest, WorldCannotBeChangedDuringLogin) {
  game::Start();
  player.Press("tapScreen");
  EXPECT_ANY_THROW(support::FindVisible("currentWorldView"));
  player.Press("DisagreeButton");
  player.Press("currentWorldView/button");
}

TEST_F(StartTest, CacheCannotBeClearedDuringLogin) {
  game::Start();
  player.Press("tapScreen");
  support::FindVisible("supportButton").Get<engine::Button>()->Click();  // as between two requests
  EXPECT_FALSE(support::FindVisible("clearCacheButton").Get<engine::Button>()->IsInteractable());
}

TEST_F(StartTest, SoftResetCancelsCacheClearing) {
  player.WalkHome();
  scene::SoftReset::Exec();
  for (const char* button : {"supportButton", "clearCacheButton", "AlertDialogView(Clone)/buttons/positiveButton"})
    player.Press(button);
  scene::SoftReset::Exec();
  player.Settle();
  EXPECT_THAT(journey::VisibleTexts(), testing::Not(testing::Contains(app::Term("Title/CacheClearDoneBody"))));
  player.GoOn();
}

TEST_F(StartTest, RepeatedStartsLeakNothing) {
  const auto count = [](const auto& objects) {
    size_t sum = 0;
    const std::function<void(const engine::SceneObject&)> add = [&](const engine::SceneObject& object) {
      ++sum;
      for (const auto* child : object.Children()) add(*child);
    };
    for (const auto& object : objects) add(*object);
    return sum;
  };
  player.WalkHome();
  std::vector<size_t> objects, bytes;
  for (int reset = 0; reset < 10; ++reset) {
    scene::SoftReset::Exec();
    player.GoOn();
    objects.push_back(count(engine::SceneWorld::Current().roots));
    world.Server().ForgetCalls();  // these would count as a leak
    bytes.push_back(mallinfo2().uordblks);
  }
  EXPECT_EQ(objects.back(), objects.front());
  // The first starts fill caches.
  EXPECT_LT(bytes.back(), bytes[5] + 200'000);
}

// A failure of the first request to a path.
struct Trouble {
  const char* name;
  std::optional<HttpAnswer> (*answer)();
};
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }

const Trouble kTroubles[] = {
    {"refuses for maintenance",
     []() -> std::optional<HttpAnswer> { return world::GameWorld::Refuses("level: 2 msg: 'Back soon.'"); }},
    {"refuses with a notice",
     []() -> std::optional<HttpAnswer> { return world::GameWorld::Refuses("level: 3 msg: 'Not now.'"); }},
    {"panics", []() -> std::optional<HttpAnswer> { return world::GameWorld::Refuses("level: 0 code: 1"); }},
    {"fails", []() -> std::optional<HttpAnswer> { return loopback::Fails(500); }},
    {"cuts the line",
     []() -> std::optional<HttpAnswer> { return HttpAnswer{.body = std::string(100, 'x'), .breaksOffAfter = 10}; }},
    {"is slow",
     []() -> std::optional<HttpAnswer> {
       std::this_thread::sleep_for(std::chrono::milliseconds(300));
       return std::nullopt;
     }},
};

struct StartWithTrouble : StartTest, testing::WithParamInterface<Trouble> {};

TEST_P(StartWithTrouble, LeadsHome) {
  const engine::LogCapture log;
  for (const char* path : {"/etc", "/account/authorize", "/account/certificate", "/master/all",
                           "/resource/list/android", "/player/list", "/player/load", "/guild/facility/list"}) {
    world.ChangeAnswers(path, [](const HttpCall& call) -> std::optional<HttpAnswer> {
      if (call.number > 1) return std::nullopt;
      return GetParam().answer();
    });
  }
  player.WalkHome();
  EXPECT_EQ(screens.back(), "home");
}

INSTANTIATE_TEST_SUITE_P(TheWorld, StartWithTrouble, testing::ValuesIn(kTroubles),
                         [](const auto& info) { return std::to_string(info.index); });

}  // namespace
