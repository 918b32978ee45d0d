// Tests of the chat from the login on: subscriptions, refusals and lost connections.

#include "net/chat/realtime_context.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "net/api_test.h"
#include "net/auth/ban_status.h"
#include "net/chat/relay_peer.h"
#include "proto/account.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "support/realtime_world.h"

namespace net {
namespace {

using realtime::OpCode;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;

// Runs the chat against a fake relay and reads the outcome from the relay's list of requests,
// where "2 old" is a login with the session "old", "6" a subscription and "7" its end. The
// constructor stores player 3 and guild 9, from which the chat derives _badge_3 and guild_9. Tests
// then log in, prepare refusals or hang-ups, and step the loop until the expected traffic has
// appeared. The chat is a single shared instance, so the destructor has to reset it between tests.
struct ChatTest : ApiTest {
  ChatTest() {
    Merge("player: { id: 3 } guild_info: { guild_id: 9 }");
    ProtoHttpConfig::SetSessionId("old");
    // Another token than the one set above, so the requests show whether the chat has renewed its
    // session.
    server.On("/account/authorize", Replies(Record<proto::AccountAuthorize>("token: 'new'")));
    server.On("/account/certificate", Replies(proto::AccountCertificate()));
  }
  // Cancel pending requests now: their errors would otherwise be logged after the test.
  ~ChatTest() override { app::Hanger::ResetProcessState(); }

  // Wraps the fields as a server's reply would carry them. The chat follows the stored context, so
  // merging another guild is enough to make it change channels.
  void Merge(const std::string& storedData) {
    app::StoredContext::Instance().Merge(
        std::make_shared<proto::Nocontent>(Record<proto::Nocontent>("stored_data: {" + storedData + "}")));
  }
  bool Login(ChatChoices choices = {}) { return Succeeds(chat.InitializeAsync(relay.Url(), view, std::move(choices))); }
  // Compares the newest request only: one that another has already followed isn't found, and one
  // that is already the newest counts at once.
  bool WaitFor(const std::string& request) {
    return StepUntil([&] {
      const auto all = relay.Asked();
      return !all.empty() && all.back() == request;
    });
  }

  const engine::LogCapture log;
  const engine::TextsInTest texts;
  const std::shared_ptr<support::RecordingView> view = std::make_shared<support::RecordingView>();
  // Still exists while the destructor's body resets the chat, since members are destroyed after
  // it.
  RelayPeer relay;
  RealtimeContext& chat = RealtimeContext::Instance();
};

TEST_F(ChatTest, LoginSubscribesToBadgesWorldAndGuild) {
  EXPECT_TRUE(Login());
  EXPECT_TRUE(chat.ConnectionWasEstablished());
  EXPECT_THAT(relay.Asked(), ElementsAre("2 old", "6 _badge_3", "6 world_1", "6 guild_9"));
  EXPECT_THAT(view->shown, IsEmpty());

  // The player changes guilds, then leaves.
  Merge("guild_info: { guild_id: 10 }");
  // Whether guild_9 was left before isn't checked here, as WaitFor sees just the last request.
  EXPECT_TRUE(WaitFor("6 guild_10"));
  Merge("guild_info: {}");
  EXPECT_TRUE(WaitFor("7 guild_10"));
}

// The login has to forget the former subscriptions: a channel that counts as subscribed isn't
// asked for again, and the second half of the list would be missing.
TEST_F(ChatTest, NextLoginSubscribesAnew) {
  ASSERT_TRUE(Login());
  ASSERT_TRUE(Login());
  EXPECT_THAT(relay.Asked(), ElementsAre("2 old", "6 _badge_3", "6 world_1", "6 guild_9",  //
                                         "2 old", "6 _badge_3", "6 world_1", "6 guild_9"));
}

TEST_F(ChatTest, SessionIsNeverSentUnencryptedToAnotherMachine) {
  const std::string own = relay.Url();
  // Takes the port with its colon, so the other address leads to this very relay. That the relay
  // hears nothing then shows that the client held back, not that the host was unreachable.
  const std::string port = own.substr(own.rfind(':'));
  EXPECT_FALSE(Succeeds(chat.InitializeAsync("ws://0.0.0.0" + port, view, {})));  // reaches this machine, too
  EXPECT_THAT(relay.Asked(), IsEmpty());
  EXPECT_TRUE(log.Contains("The session isn't sent to ws://0.0.0.0" + port));
}

TEST_F(ChatTest, FullWorldChannelDoesntFailTheLogin) {
  const auto choose = [] { return engine::Finished(std::string("world_21")); };
  // The codes are used up one per request: the first login gets 20002, which it tolerates, going
  // on to guild_9. The second gets 500 and fails.
  relay.Refuse("6 world_21", {20002, 500});
  EXPECT_TRUE(Login({.worldChannel = choose}));
  EXPECT_EQ(relay.Asked().back(), "6 guild_9");
  EXPECT_THAT(view->shown, IsEmpty());

  EXPECT_FALSE(Login({.worldChannel = choose}));
  EXPECT_THAT(view->shown, ElementsAre("over retry"));
}

TEST_F(ChatTest, RefusedSessionIsRenewed) {
  // A single code, so just the first attempt is refused. The chat then fetches the token "new" and
  // tries again without a dialog.
  relay.Refuse("2 old", {10401});
  EXPECT_TRUE(Login());
  EXPECT_THAT(relay.Asked(), IsSupersetOf({"2 old", "2 new"}));
  EXPECT_THAT(dialogs->shown, IsEmpty());

  // If the relay refuses each new session, every attempt shows a message until the login gives up.
  relay.Refuse("2 new", std::vector<int>(100, 10401));
  // The session is "new" since the first login, and each renewal yields "new" again, so the
  // hundred codes outlast all attempts. Five messages appear: four times the view reports a
  // disconnection, and the fifth time the end of the retries.
  EXPECT_FALSE(Login());
  EXPECT_THAT(dialogs->shown, testing::SizeIs(5));
  EXPECT_THAT(dialogs->shown[0], testing::EndsWith("[ERROR CODE]: 1401"));
  EXPECT_THAT(view->shown, ElementsAre("disconnected 24002", "disconnected 24002", "disconnected 24002",
                                       "disconnected 24002", "over retry"));
  EXPECT_EQ(view->connecting, 0);
}

TEST_F(ChatTest, LostConnectionRestoresItsChannels) {
  ASSERT_TRUE(Login());
  int losses = 0;
  subscriptions << chat.ObserveClosed().Subscribe([&](auto) { ++losses; });
  // Works once: the relay forgets the request when it hangs up, so the next connection can last.
  relay.HangUpAt("6 dm_3_5");
  const auto lost = chat.ChatSubscribeAsync("dm_3_5");
  ASSERT_TRUE(StepUntil([&] { return losses == 1 && chat.ConnectionWasEstablished(); }));
  // The request that was cut off ends with an error instead of waiting for the new connection.
  EXPECT_NE(lost.Get(), nullptr);
  EXPECT_TRUE(WaitFor("6 _badge_3"));  // the first channel of the request that restores all
  EXPECT_EQ(relay.Connections(), 2);
}

TEST_F(ChatTest, FullChannelDoesntPreventRestoringTheOthers) {
  ASSERT_TRUE(Login());
  // The relay files a request under its first channel, so this code hits the joint request. It's
  // then used up, and the single request for _badge_3 that follows is accepted.
  relay.Refuse("6 _badge_3", {20002});  // the first channel of the request for all
  relay.Refuse("6 world_1", {20002});
  relay.HangUpAt("6 dm_3_5");
  const auto lost = chat.ChatSubscribeAsync("dm_3_5");
  ASSERT_TRUE(StepUntil([&] { return relay.Connections() == 2; }));
  EXPECT_TRUE(WaitFor("6 world_1"));
  const auto all = relay.Asked();
  // After the joint request has failed, the chat asks for each channel separately. dm_3_5 isn't
  // among them, because its subscription never succeeded.
  EXPECT_THAT(std::vector(all.end() - 5, all.end()),
              ElementsAre("2 old", "6 _badge_3", "6 _badge_3", "6 guild_9", "6 world_1"));
  // Once the refusal has arrived, the player can choose the channel again.
  EXPECT_TRUE(StepUntil([&] {
    // The relay records a request before it answers, so the refusal may still be on its way. Until
    // it arrives, world_1 counts as subscribed and this call sends nothing; hence the repetition.
    chat.ChatSubscribeAsync("world_1").Forget();
    return relay.Asked().size() > all.size();
  }));
}

TEST_F(ChatTest, RepeatedlyLostConnectionIsRestoredWithoutAMessage) {
  ASSERT_TRUE(Login());
  int losses = 0;
  subscriptions << chat.ObserveClosed().Subscribe([&](auto) {
    // The relay remembers one request to hang up at. Set any earlier, this one would replace "6
    // dm_3_5", and the first loss wouldn't happen.
    if (++losses == 1) relay.HangUpAt("2 old");
  });
  relay.HangUpAt("6 dm_3_5");
  const auto lost = chat.ChatSubscribeAsync("dm_3_5");
  ASSERT_TRUE(StepUntil([&] { return losses == 2 && chat.ConnectionWasEstablished(); }));
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(ChatTest, OneChannelOfEachCategory) {
  ASSERT_TRUE(Login());
  // Waits for each request to end before the next starts, so each one meets the state that the
  // previous one left. Get also rethrows, which the last check needs.
  const auto ask = [&](engine::Task<RelayError> request) {
    EXPECT_TRUE(StepUntil([&] { return request.IsDone(); }));
    return request.Get();
  };
  const auto before = relay.Asked().size();
  ask(chat.ChatSubscribeAsync("world_1"));    // already subscribed
  ask(chat.ChatUnsubscribeAsync("guild_9"));  // persistent, so it stays
  ask(chat.ChatSubscribeAsync("world_21"));   // a beginners' channel, which replaces the world channel
  ask(chat.ChatSubscribeAsync("grp_4"));
  ask(chat.ChatUnsubscribeAsync("grp_4"));
  ask(chat.ChatSubscribeAsync("grp_4"));
  const auto all = relay.Asked();
  // The first two calls send nothing. Choosing world_21 sends two requests, since world_1 is left
  // first. After grp_4 has been left, subscribing to it asks the relay again.
  EXPECT_THAT(std::vector(all.begin() + static_cast<long>(before), all.end()),
              ElementsAre("7 world_1", "6 world_21", "6 grp_4", "7 grp_4", "6 grp_4"));
  // A name without a category is the caller's mistake, so it throws instead of returning a relay
  // error.
  EXPECT_THROW(ask(chat.ChatSubscribeAsync("team_1")), engine::ArgumentError);
}

TEST_F(ChatTest, PostsReachObserversAndTheFeed) {
  Merge("block: { list: { key: 66 value: {} } }");
  ASSERT_TRUE(Login({.excludesWorldFromFeed = [] { return true; }}));
  std::vector<uint64_t> heard, feed;
  std::set<ChatCategory> unread;
  subscriptions << chat.Listen().Subscribe([&](const ChatPost& post) { heard.push_back(post->message().id()); })
                << chat.ObserveUnreadCategories().Subscribe([&](const auto& all) { unread = all; });
  const auto post = [&](int id, const std::string& channel, int sender) {
    // The doubled braces stand for literal ones, as Format takes single ones for placeholders.
    relay.Push(OpCode::ChatRecieve, Record<proto::ChatPost>(engine::Format(
                                        "message: {{ id: {0} channel: '{1}' uid: {2} }}", id, channel, sender)));
  };
  for (int id = 1; id <= 5; ++id) post(id, "guild_9", 5);
  post(6, "guild_9", 66);  // from a blocked player
  post(7, "world_1", 5);
  post(8, "team_1", 5);  // from a channel that isn't subscribed
  relay.Push(OpCode::ChatBadge, Record<zuzoderaz::ChatBadge>("channel: 'team_1'"));
  relay.Push(OpCode::ChatBadge, Record<zuzoderaz::ChatBadge>("channel: 'world_22'"));

  // Pushed records wait for the relay's next reply, so it's this publication that delivers them,
  // in their order and ahead of its own answer.
  const auto published = chat.ChatPublishAsync("guild_9", Record<zuzoderaz::ChatBody>("message: 'hello'"));
  ASSERT_TRUE(StepUntil([&] { return published.IsDone() && !unread.empty(); }));
  for (const auto& each : chat.GetChatMessageHistory().GetHistory()) feed.push_back(each->message().id());
  EXPECT_THAT(heard, ElementsAre(1, 2, 3, 4, 5, 6, 7));
  // Observers hear more than the feed keeps: 6 is missing for its blocked sender, 7 because the
  // world channel is excluded, and 1, the oldest, is no longer in it.
  EXPECT_THAT(feed, ElementsAre(2, 3, 4, 5));
  EXPECT_THAT(unread, ElementsAre(ChatCategory::World));
  // The stored list replaces the categories gathered from badges: World goes, 2 becomes Guild and
  // 99 is dropped. Observers are told within Merge, so no step of the loop is needed.
  Merge("chat_unread_categories: { list: 2 list: 99 }");
  EXPECT_THAT(unread, ElementsAre(ChatCategory::Guild)) << "nobody could put out the badge of an unknown category";
}

TEST_F(ChatTest, BannedPlayerCantPost) {
  ASSERT_TRUE(Login());
  const auto before = relay.Asked().size();
  BanStatus::Instance().Set(proto::BanType::Chat, 0);
  // Done without a step of the loop: the ban is checked before anything is sent.
  EXPECT_TRUE(chat.ChatPublishAsync("guild_9", Record<zuzoderaz::ChatBody>("message: 'hello'")).IsDone());
  EXPECT_THAT(dialogs->shown, ElementsAre("Title/YouArePermaChatBan"));
  EXPECT_EQ(relay.Asked().size(), before);
}

TEST_F(ChatTest, SoftResetCancelsTheLogin) {
  const auto task = chat.InitializeAsync(relay.Url(), view, {});
  app::Hanger::ResetProcessState();
  // The task fails at once, so whoever awaits the login isn't left hanging.
  EXPECT_TRUE(task.HasFailed());
}

TEST(ChatCategory, FollowsFromTheChannelsName) {
  // 20 is the last number of a world channel and 21 the first for beginners, where text that isn't
  // a number ends up, too. Without the underscore, "world" has no category.
  const std::pair<std::string, std::optional<ChatCategory>> cases[] = {
      {"world_20", ChatCategory::World}, {"world_21", ChatCategory::Beginner},
      {"world_0", ChatCategory::World},  {"world_abc", ChatCategory::Beginner},
      {"guild_9", ChatCategory::Guild},  {"dm_3_5", ChatCategory::Direct},
      {"grp_1", ChatCategory::Group},    {"party_x", ChatCategory::Party},
      {"gvg_2", ChatCategory::Gvg},      {"world", std::nullopt},
      {"team_1", std::nullopt},          {"", std::nullopt}};
  for (const auto& [name, category] : cases) EXPECT_EQ(FindChatCategory(name), category) << name;
}

}  // namespace
}  // namespace net
