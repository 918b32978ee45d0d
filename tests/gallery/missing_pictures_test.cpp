// The server has no pictures at all. All scenes and a battle must still be playable.

#include <set>

#include "assets/downloads/storage.h"
#include "engine/scene/scenes.h"
#include "gallery/tour.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/scene.h"
#include "scene/navigation/transition.h"
#include "support/expected_error.h"
#include "support/sample_ids.h"

namespace gallery {
namespace {

struct MissingPictures : Tour {
  // Lets the downloads of icons and banners fail, whose ids begin with 7 and 8.
  void LoseEveryPicture() {
    std::set<std::string> paths;
    for (const auto& [id, file] : assets::Storage::Instance().Files()) {
      const char kind = std::to_string(id).front();
      if (kind == '7' || kind == '8') paths.insert("/resources/android/" + file.hash);
    }
    world.Server().Tamper([paths](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
      if (paths.contains(call.path)) answer = loopback::Fails(404);
    });
  }

  const support::ExpectedError missing{"", support::ExpectedError::May};
};

TEST_F(MissingPictures, StopNoScene) {
  constexpr double kPatience = 10;  // in seconds; a file is tried for 30
  Open("field_normal");
  GoOn();
  LoseEveryPicture();
  double left = 0;
  rx::CompositeDisposable watch;
  watch << scene::LifeCycle::ObserveBind().Subscribe([&](auto*) { left = loop.Time().unscaled; });
  for (const auto& scene : Scenes()) {
    const double start = loop.Time().unscaled;
    EXPECT_EQ(Visit(scene), "") << scene;
    EXPECT_LT(left - start, kPatience) << "on the way to " << scene;
  }
}

// The battle has neither the portraits of the player's team nor the icons of its skills.
TEST_F(MissingPictures, StopNoBattle) {
  Open("field_normal");
  GoOn();
  LoseEveryPicture();
  scene::Transition::Jump("dungeon_story", std::make_shared<scene::DungeonStorySceneParameter>(sample::kFirstBattle));
  player.Settle();
  player.Touch("startButton");
  player.WaitUntil([] { return engine::Scenes::Active() == "battle" && journey::FindTouchable("autoButton"); });
}

}  // namespace
}  // namespace gallery
