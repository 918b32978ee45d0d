#include "world/game_world.h"

#include <gtest/gtest.h>

#include "app/bytes/md5.h"
#include "engine/io/asset_bundle.h"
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

  std::string Get(const std::string& path, int status = 200, engine::HttpHeaders* headers = nullptr) {
    engine::HttpRequest request(world.Address() + path);
    request.Send();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return request.IsDone(); }));
    EXPECT_EQ(request.Status(), status);
    if (headers) *headers = request.ReplyHeaders();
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
  world.ChangeAnswers("/player/load", [](const loopback::HttpCall& call) -> std::optional<loopback::HttpAnswer> {
    if (call.number != 2) return std::nullopt;
    return GameWorld::Refuses("level: 2 msg: 'closed for the night'");
  });
  Get("/player/load");
  EXPECT_EQ(schema::Decode<pcommon::Error>(Get("/player/load", 400))->msg(), "closed for the night");
  Get("/player/load");
}

TEST_F(World, HasTheFileOfEveryResourceOfItsList) {
  engine::HttpHeaders headers;
  const auto list = schema::Decode<pcommon::Resources>(Get("/resource/list/android?rev=1", 200, &headers));
  EXPECT_EQ(headers["X-Kelpa-App-Resource-Cnt"], std::to_string(list->resource().size()));
  for (const uint32_t known : {740001006u /* written */, 950000064u /* the shop */, 740510001u /* named by a table */})
    EXPECT_TRUE(list->resource().contains(known)) << known;
  for (const auto& [id, info] : list->resource()) {
    const auto content = Get("/resources/android/" + info.hash());
    EXPECT_EQ(content.size(), info.size()) << id;
    EXPECT_EQ(app::Md5().Add(content).Digest(), info.hash()) << id;
    EXPECT_TRUE(engine::AssetBundle::Open(content)) << id;
  }
}

}  // namespace
}  // namespace world
