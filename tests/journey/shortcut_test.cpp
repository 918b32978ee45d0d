#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/scene/scenes.h"
#include "game/game.h"
#include "puser/player.pb.h"
#include "support/expected_error.h"
#include "support/journey.h"

namespace {

TEST(Shortcut, LogsInAndOpensAScreen) {
  support::Journey journey;
  game::StartAt(journey.loop, "shop");
  EXPECT_EQ(engine::Scenes::Active(), "shop");
  EXPECT_EQ(app::StoredContext::Instance().Get<puser::Player>()->id(), 7u);
}

TEST(Shortcut, ExplainsWhyAScreenCannotStart) {
  const support::ExpectedError error("MovieArgs");
  support::Journey journey;
  EXPECT_THAT([&] { game::StartAt(journey.loop, "movie"); },
              testing::ThrowsMessage<engine::Error>(testing::HasSubstr("needs MovieArgs")));
}

}  // namespace
