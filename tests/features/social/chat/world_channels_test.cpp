#include "features/social/chat/rules/world_channels.h"

#include "app/save_data/save_data.h"
#include "features/social/chat/rules/channel_holder.h"
#include "net/api_test.h"
#include "net/chat/realtime_context.h"
#include "net/chat/relay_peer.h"
#include "support/master.h"
#include "support/realtime_world.h"

namespace social {
namespace {

struct WorldChannelsTest : net::ApiTest {
  void LogIn() {
    ASSERT_TRUE(Succeeds(app::SaveData::Instance().LoadAsync()));
    net::ProtoHttpConfig::SetSessionId("session");
    EXPECT_TRUE(
        Succeeds(chat.InitializeAsync(relay.Url(), view, {.worldChannel = WorldChannelSelector::ChooseAtLogin})));
  }

  const engine::TextsInTest texts;
  const support::MasterInTest master{"constant { key: 'chat_world_max_num_channel' value: '100' }"};
  const std::shared_ptr<support::RecordingView> view = std::make_shared<support::RecordingView>();
  net::RelayPeer relay;
  net::RealtimeContext& chat = net::RealtimeContext::Instance();
};

// The relay leaves out channels without listeners, so the first player of a new world gets no counts at all.
TEST_F(WorldChannelsTest, FirstPlayerJoinsBeginnersChannel) {
  LogIn();
  EXPECT_THAT(relay.Asked(), testing::Contains("6 world_21"));
  const auto& holder = ChannelHolder::Instance();
  EXPECT_EQ(holder.category.Value(), ChatCategory::Beginner) << "where the chat window opens";
  EXPECT_EQ(holder.worldChannelIndex.ChannelIndex(), 20);
}

TEST_F(WorldChannelsTest, NextLoginKeepsChosenChannel) {
  ChannelHolder::Instance().worldChannelIndex.SetChannelIndex(4);
  LogIn();
  EXPECT_EQ(ChannelHolder::Instance().worldChannelIndex.ChannelIndex(), 4);
  EXPECT_EQ(ChannelHolder::Instance().category.Value(), ChatCategory::World);
}

}  // namespace
}  // namespace social
