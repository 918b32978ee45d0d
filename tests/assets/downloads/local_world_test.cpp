// Tests downloads from the local world.

#include "assets/content_test.h"
#include "assets/downloads/downloads.h"
#include "assets/loaders/asset_loader.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "pmaster/equipment.pb.h"
#include "world/game_world.h"

namespace assets {
namespace {

struct LocalWorldTest : ContentTest {
  LocalWorldTest() {
    net::ProtoHttpConfig::ChangeWorld({.domain = world.Address()});
    GamePath::ContentServer() = world.Address() + "/resources";
    net::DataVersions::Instance().resource.wanted = 2;
    EXPECT_TRUE(LoadList());
  }
  world::GameWorld world{{}};
};

TEST_F(LocalWorldTest, AllFilesCanBeDownloaded) {
  loop.SetTimeScale(100);  // shortens the pauses between attempts
  std::vector<std::shared_ptr<const Download>> downloads;
  for (const auto& [id, info] : Storage::Instance().Files()) {
    const auto refuseOnce = [](const loopback::HttpCall& call) {
      return call.number == 1 ? std::optional(loopback::Fails(503)) : std::nullopt;
    };
    if (id % 10 == 1) world.ChangeAnswers("/resources/android/" + info.hash, refuseOnce);
    const bool isShared = id >= 980000000;  // movies and sounds
    downloads.push_back(Downloads::Instance().Fetch(id, isShared ? ContentFolder::Share : ContentFolder::Platform));
  }
  EXPECT_GT(downloads.size(), 60u);
  for (const auto& download : downloads) {
    ASSERT_TRUE(StepUntil([&] { return download->finish.IsDone(); }));
    EXPECT_TRUE(Storage::Instance().IsExistCache(download->id)) << download->id;
  }
}

TEST_F(LocalWorldTest, HasThePicturesInItsMasterData) {
  master::MasterRepository::Set(std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master")));
  const auto icon = std::to_string(master::Find<pmaster::Equipment>(10001)->icon_m());
  engine::TexturePtr shown;
  subscriptions << AssetLoader<engine::Texture>().Load(icon).Subscribe([&](const auto& picture) { shown = picture; });
  ASSERT_TRUE(StepUntil([&] { return shown != nullptr; }));
  EXPECT_EQ(shown->name, icon);
}

}  // namespace
}  // namespace assets
