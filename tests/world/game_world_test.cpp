#include "world/game_world.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/net/http_request.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "proto/nocontent.pb.h"
#include "schema/record.h"
#include "support/real_time.h"

namespace world {
namespace {

struct World : testing::Test {
  engine::FrameLoop loop;
  GameWorld world{{}};

  std::string Get(const std::string& path, int status = 200) {
    engine::HttpRequest request(world.Address() + path);
    request.Send();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return request.IsDone(); }));
    EXPECT_EQ(request.Status(), status);
    return *request.Body();
  }
};

TEST_F(World, AnswersWithWhatIsWritten) {
  const auto etc = schema::Decode<proto::Etc>(Get("/etc"));
  EXPECT_EQ(etc->revision().terms(), 1);
  EXPECT_FALSE(etc->host().realtime().empty());
  const auto player = schema::Decode<proto::Nocontent>(Get("/player/load"));
  EXPECT_EQ(player->stored_data().player().nickname(), "Mira");
  EXPECT_EQ(player->stored_data().equipment().list().at(501).equipment_id(), 10001u);
  EXPECT_EQ(Get("/nobody/wrote/this"), "");
}

TEST_F(World, CanBeToldToRefuse) {
  world.ChangeAnswers("/player/load", [](const support::HttpCall& call) -> std::optional<support::HttpAnswer> {
    if (call.number != 2) return std::nullopt;
    return GameWorld::Refuses("level: 2 msg: 'closed for the night'");
  });
  Get("/player/load");
  EXPECT_EQ(schema::Decode<pcommon::Error>(Get("/player/load", 400))->msg(), "closed for the night");
  Get("/player/load");
}

}  // namespace
}  // namespace world
