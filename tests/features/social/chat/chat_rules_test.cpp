#include <gmock/gmock.h>

#include "app/app_test.h"
#include "engine/errors.h"
#include "engine/text/localization.h"
#include "features/social/chat/requests/chat_use_case.h"
#include "features/social/chat/requests/direct_channels.h"
#include "features/social/chat/requests/recruitment.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_attachment.h"
#include "features/social/chat/rules/chat_message_queue.h"
#include "features/social/chat/rules/chat_option.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/rules/world_channels.h"
#include "proto/social.pb.h"
#include "support/expected_error.h"
#include "support/record.h"

namespace social {
namespace {

using testing::ElementsAre;

std::vector<uint64_t> IdsOf(const ChatPosts& posts) {
  std::vector<uint64_t> ids;
  for (const auto& post : posts) ids.push_back(post->message().id());
  return ids;
}

TEST(ChatOption, FallsBackToFirstEnabledCategory) {
  std::array<bool, 7> flags{1, 1, 1, 1, 1, 1, 1};
  EXPECT_EQ(ChatOption(flags, ChatCategory::Party).defaultCategory, ChatCategory::Party);
  flags[size_t(ChatCategory::Party)] = false;
  EXPECT_EQ(ChatOption(flags, ChatCategory::Party).defaultCategory, ChatCategory::World);
  EXPECT_FALSE(ChatOption(flags, ChatCategory::World).IsEnabled(ChatCategory::Party));
  EXPECT_THROW(ChatOption({}, ChatCategory::World), engine::ArgumentError);
}

TEST(WorldChannels, CrowdingDependsOnShareOfPlaces) {
  const std::pair<int, CongestionDegree> cases[] = {{600, CongestionDegree::Low},
                                                    {601, CongestionDegree::Middle},
                                                    {800, CongestionDegree::Middle},
                                                    {801, CongestionDegree::High}};
  for (const auto& [listeners, degree] : cases) EXPECT_EQ(CalcCongestionDegree(listeners, 1000), degree) << listeners;
  EXPECT_EQ(CalcCongestionDegree(1, 0), CongestionDegree::High);
}

TEST(SelectedChannelIndex, RemembersLastChannelOfEachKind) {
  SelectedChannelIndex selected;
  EXPECT_EQ(selected.SelectedCategory(), ChatCategory::World);
  selected.SetChannelIndex(5);
  selected.SetChannelIndex(21);
  EXPECT_EQ(selected.SelectedCategory(), ChatCategory::Beginner);
  selected.Reset(ChatCategory::World);
  EXPECT_EQ(selected.ChannelIndex(), -1);
  EXPECT_EQ(selected.GetChannelIndexToCategory(ChatCategory::World), -1);
  EXPECT_EQ(selected.GetChannelIndexToCategory(ChatCategory::Beginner), 21);
  EXPECT_THROW(selected.Reset(ChatCategory::Guild), engine::ArgumentError);
}

TEST(ChatMessageQueue, DropsPostsInHistory) {
  ChatMessageQueue queue;
  queue.Lock();
  for (const int id : {5, 6, 7, 8}) {
    queue.Push(
        std::make_shared<const proto::ChatPost>(Record<proto::ChatPost>("message { id: " + std::to_string(id) + " }")));
  }
  EXPECT_TRUE(queue.Take().empty());
  queue.Unlock(6);
  EXPECT_THAT(IdsOf(queue.Take()), ElementsAre(8, 7));
  EXPECT_TRUE(queue.Take().empty());
}

TEST(PullToRefresh, ReportsEachEndOnce) {
  using enum PullToRefresh::Pull;
  PullToRefresh pull;
  const std::pair<float, PullToRefresh::Pull> moves[] = {
      {0.5f, None}, {-0.2f, Up},  {-0.3f, None}, {0.4f, None}, {0.f, Up},      {0.95f, Down}, {1.f, Down},
      {1.2f, None}, {0.5f, None}, {1.1f, Down},  {0.2f, None}, {0.00001f, Up}, {0.f, None}};
  for (const auto& [position, told] : moves) EXPECT_EQ(pull.UpdateScrollPosition(position), told) << position;
}

TEST(ChatAttachment, RoundTripsThroughJson) {
  const ChatAttachment room{.partyId = "r\"1", .stageId = 1001, .power = 50000, .jobLevel = 30};
  EXPECT_EQ(
      room.ToJson(),
      R"({"PartyId":"r\"1","StageId":1001,"Power":50000,"JobLevel":30,"RaidId":0,"GuildId":0,"ElapsedSeconds":0})");
  EXPECT_EQ(ChatAttachment::FromJson(room.ToJson()).partyId, room.partyId);

  for (const char* broken : {"abc", "[1]", R"({"PartyId": 5})", R"({"StageId": "x"})"}) {
    const support::ExpectedError error("json: ");
    EXPECT_EQ(ChatAttachment::FromJson(broken).partyId, "") << broken;
  }
}

struct Recruitments : app::AppTest {
  const engine::TextsInTest texts;
};

TEST_F(Recruitments, ShowConditionsBeforeText) {
  EXPECT_EQ(RecruitmentText({}, "Come!"), "Come!");
  EXPECT_EQ(RecruitmentText({.power = 12000, .jobLevel = 30}, "Come!"), "Chat/RequiredJobLv Chat/RequiredPower\nCome!");
}

TEST(Commentary, ComesOnlyInWarChannels) {
  const std::pair<const char*, bool> cases[] = {
      {"type: 3 channel: 'gvg_1'", true}, {"type: 1 channel: 'gvg_1'", false}, {"type: 3 channel: 'dm_3_5'", false}};
  for (const auto& [message, isCommentary] : cases)
    EXPECT_EQ(IsCommentary(Record<proto::ChatPost>(std::string("message {") + message + "}")), isCommentary) << message;
}

TEST(DirectChannels, ListUnreadConversationsFirst) {
  const auto channels = DirectChannels::Read(Record<proto::ChatFriendListResponse>(R"(
    players { player_id: 1 } players { player_id: 2 } players { player_id: 3 } players { player_id: 4 }
    unreads { key: 2 value: true } unreads { key: 4 value: true } messages { key: 1 value: true })"));
  std::vector<uint64_t> ids;
  for (const auto& channel : channels) ids.push_back(channel.playerId);
  EXPECT_THAT(ids, ElementsAre(2, 4, 1, 3));
  EXPECT_TRUE(channels[2].hasMessage);
  EXPECT_FALSE(channels[0].hasMessage);
}

}  // namespace
}  // namespace social
