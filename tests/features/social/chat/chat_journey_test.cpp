// The chat as players use it, with the sample players of the local world.

#include "app/busy/shared_interactable_mask.h"
#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/input.h"
#include "engine/ui/text.h"
#include "features/social/chat/chat_window.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/chat/requests/chat_use_case.h"
#include "features/social/chat/rules/chat_attachment.h"
#include "features/social/chat/rules/chat_setting.h"
#include "features/social/chat/simple_chat.h"
#include "features/social/chat/window/chat_message_element.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "net/api/chat_api.h"
#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "net/chat/realtime_context.h"
#include "net/network_dispatcher.h"
#include "proto/enum_guild.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "world/chat/chat_host.h"
#include "world/handlers/guild/guilds.h"
#include "world/party/party_services.h"

namespace social {
namespace {

using testing::Contains;

struct ChatJourney : support::JourneyTest {
  static constexpr uint64_t kFriend = sample::kThessaly;

  void OpenChat() {
    LogIn();
    ChatWindow::Open();
    WaitForPosts();
  }
  void Tab(const std::string& name) {
    Press(name + "/buttonTab");
    WaitForPosts();
  }
  // Posts are loaded in the background, for which Settle() doesn't wait.
  void WaitForPosts() {
    WaitUntil([] { return !net::NetworkDispatcher::Instance().IsBusy(); });
    Settle();
  }
  void Write(const std::string& text) {
    Press("messageInput");
    engine::Input::Current().Type(text);
    Press("sendButton");
  }
  size_t PostsIn(const std::string& channel) {
    const auto& posts = world.Shared().Get<proto::ChatMessageListResponse>().messages();
    return size_t(std::ranges::count_if(posts, [&](const auto& post) { return post.message().channel() == channel; }));
  }
};

TEST_F(ChatJourney, PostInWorldChannelIsAnswered) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("openChatButton");
  WaitForPosts();
  EXPECT_TRUE(Shows("It is. Boots off at the door, please.")) << "the beginners' channel is the default";
  Tab("World");
  EXPECT_TRUE(Shows("Some of us are trying to read."));
  Write("What a shitty day");
  EXPECT_TRUE(Shows("contains a word that isn't allowed"));
  Press("positiveButton");
  EXPECT_TRUE(Shows("What a shitty day")) << "the player can correct it";

  const size_t before = PostsIn("world_1");
  Press("phrasesToggle");
  Press("Cell0/button");
  WaitForText("Hello!");
  WaitUntil([&] { return PostsIn("world_1") >= before + 2; });  // a bot answers
  Press("recruit/clickListener");
  WaitForText("The ferryman's fare");
  EXPECT_FALSE(Shows("Some of us are trying to read."));
  Press("joinButton");
  WaitForText("You can't join this party.");
  Press("positiveButton");

  world.WakeBots();
  Press("joinButton");
  WaitUntil([] { return Scene() == "field_lobby"; });
  EXPECT_TRUE(party::GrpcManager::IsInRoom());
}

TEST_F(ChatJourney, FeedSkipsToLatestPosts) {
  constexpr double kSeconds = 5;
  Open("field_normal");
  player.CloseArrivalDialogs();
  for (int i = 1; i <= 100; ++i) world.Chat().Say(kFriend, "world_21", "Number " + std::to_string(i) + ".");
  const double before = loop.Time().unscaled;
  WaitForText("Number 100.");
  EXPECT_LT(loop.Time().unscaled - before, kSeconds);
}

TEST_F(ChatJourney, JoiningGuildOpensItsChannel) {
  OpenChat();
  Tab("Guild");
  EXPECT_TRUE(Shows("Once you are in a guild, you meet its members here."));
  world.Edit(sample::kMira, [](world::Request& request) {
    world::EnterGuild(request, 1, sample::kMira, proto::GuildMemberRole::Member);
  });
  Await(net::PlayerApi::PlayerSync());
  WaitUntil([] { return !Shows("Once you are in a guild, you meet its members here."); });
  Write("Hello, lanterns!");
  WaitUntil([&] { return PostsIn("guild_1") == 2; });  // another member answers
}

TEST_F(ChatJourney, TextTypedWhilePostIsSentStaysInInput) {
  OpenChat();
  Tab("World");
  Press("messageInput");
  auto& input = engine::Input::Current();
  input.Type("First.");
  input.KeyDown(engine::Key::Return);
  WaitUntil([] { return app::SharedInteractableMask::Instance().Mask() != app::InteractableMask::None; });
  input.Type("Second.");
  WaitForText("First.");
  Settle();
  EXPECT_THAT(Texts(), Contains("Second."));
}

TEST_F(ChatJourney, DraftSurvivesSetPhrasesAndClosedWindow) {
  OpenChat();
  Tab("World");
  Press("messageInput");
  engine::Input::Current().Type("Hello! Is anybody");
  Press("phrasesToggle");
  EXPECT_TRUE(Shows("You're welcome."));
  Tab("Beginners");
  EXPECT_FALSE(Shows("You're welcome.")) << "set phrases close with their tab";
  EXPECT_FALSE(Shows("Hello! Is anybody")) << "it was meant for the other channel";
  Tab("World");
  Press("phrasesToggle");
  const size_t before = PostsIn("world_1");
  Press("Cell0/button");
  WaitUntil([&] { return PostsIn("world_1") > before; });
  WaitForText("Hello! Is anybody");
  ChatWindow::Close();
  Settle();
  ChatWindow::Open();
  WaitForPosts();
  EXPECT_TRUE(Shows("Hello! Is anybody"));
  Press("messageInput");
  engine::Input::Current().KeyDown(engine::Key::End);
  engine::Input::Current().Type(" here?");
  Press("sendButton");
  WaitForText("Hello! Is anybody here?");
  engine::Input::Current().Type("One more thing.");
  Settle();
  EXPECT_TRUE(Shows("One more thing.")) << "the input keeps the focus after a click on the button";
}

TEST_F(ChatJourney, UnreadableHistoryDoesNotBlockNextChannel) {
  OpenChat();
  Tab("World");
  const support::ExpectedError error("are no proto.ChatMessageListResponse");
  const loopback::HttpAnswer damaged{.body = "<html>Log in</html>",
                                     .headers = {{"X-Kelpa-Date", std::to_string(world.UnixNow())}}};
  world.ChangeAnswers("/chat/messages", [damaged, isDone = std::make_shared<std::atomic<bool>>()](const auto&) {
    return isDone->exchange(true) ? std::nullopt : std::optional(damaged);
  });
  Tab("Beginners");
  Tab("World");
  WaitForText("Some of us are trying to read.");
  const size_t before = PostsIn("world_1");
  Write("Good evening.");
  WaitUntil([&] { return PostsIn("world_1") > before; });
}

TEST_F(ChatJourney, LoadingChannelHidesPostsOfLastOne) {
  OpenChat();
  Tab("World");
  EXPECT_TRUE(Shows("Some of us are trying to read."));
  const auto isHeld = std::make_shared<std::atomic<bool>>(true);
  world.ChangeAnswers("/chat/messages", [isHeld](const auto&) -> std::optional<loopback::HttpAnswer> {
    isHeld->wait(true);
    return std::nullopt;
  });
  player.Touch("Beginners/buttonTab");
  player.Wait(1);
  EXPECT_FALSE(Shows("Some of us are trying to read."));
  *isHeld = false;
  isHeld->notify_all();
  WaitForText("It is. Boots off at the door, please.");
}

TEST_F(ChatJourney, EncouragingAuthorIsConfirmed) {
  OpenChat();
  Tab("World");
  Press("reliefButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().relief_point_sending().list_size(), 1);
  WaitForText("You have encouraged");
}

TEST_F(ChatJourney, OwnTextShowsAmongRecruitments) {
  OpenChat();
  Tab("World");
  Press("recruit/clickListener");
  Write("Anybody for the ferry?");
  WaitForText("Anybody for the ferry?");
}

TEST_F(ChatJourney, OwnRecruitmentIsOnOwnSideAndCannotBeJoined) {
  OpenChat();
  auto& party = party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  const auto body = ChatSubmitUtility::CreateRecruitChatBody("Who comes along?");
  const std::pair<const char*, std::function<ChatSubmitUtility::Outcome()>> channels[] = {
      {"World", [&] { return ChatSubmitUtility::SubmitChat("world_1", body); }},
      {"Party", [&] { return ChatSubmitUtility::SubmitChat(net::PartyChannel(party.CurrentRoom()->Id()), body); }}};
  for (const auto& [tab, post] : channels) {
    Tab(tab);
    if (tab == std::string("World")) Press("recruit/clickListener");
    Await(post());
    WaitForText("Who comes along?");
    EXPECT_FALSE(engine::simulation::FindVisible("partyRecruitMine").FindRecursively("joinButton")) << tab;
  }
}

TEST_F(ChatJourney, FailedPostBecomesDraftOfItsChannel) {
  LogIn();
  proto::PlayerSummary partner;
  partner.set_player_id(kFriend);
  ChatWindow::OpenDirectChat(partner);
  WaitForPosts();
  ChangePlayer("block { list { key: 59001 value { sender_player_id: 7 target_player_id: 59001 } } }");
  Write("Hello?");
  WaitForText("You can't chat here at the moment.");
  Press("positiveButton");
  EXPECT_FALSE(Shows("Hello?"));
  Stored().mutable_block()->clear_list();
  ChatWindow::OpenDirectChat(partner);
  WaitForText("Hello?");
}

struct RecordedWindow : IChatPresenter {
  void Setup(ChatCategory) override {}
  void EnableTab(ChatCategory, bool) override {}
  void UpdateBadges(const std::set<ChatCategory>&) override {}
  void OpenChannel(const std::string&) override {}
  void ChangeChannel(const std::string& name, const ChatPosts& posts, bool) override {
    label = name;
    AddOldMessages(posts);
  }
  void UnselectChannel(const std::string&) override {}
  void AddNewMessages(const ChatPosts& posts) override { AddOldMessages(posts); }
  void AddOldMessages(const ChatPosts& posts) override {
    for (const auto& post : posts) texts.push_back(post->message().message());
  }
  void MessageSubmitted(const std::string&) override {}
  void ShowDraft() override {}
  void AlertDialog(const std::string&) override {}

  std::string label;
  std::vector<std::string> texts;
};

TEST_F(ChatJourney, HistoryLoadsOnceAfterFailedFirstPage) {
  LogIn();
  world.ChangeAnswers("/chat/messages", [](const auto&) { return world::GameWorld::Refuses("code: 1"); });
  RecordedWindow window;
  ChatUseCase chat(window);
  chat.ChangeWorldChannel(ChatType::Message, 0);
  WaitUntil([&] { return !window.label.empty(); });
  world.Chat().Say(kFriend, "world_1", "Fresh bread!");
  WaitUntil([&] {
    chat.Update();
    return !window.texts.empty();
  });
  world.ChangeAnswers("/chat/messages", [](const auto&) { return std::nullopt; });
  chat.LoadOldMessages();
  WaitUntil([&] { return window.texts.size() > 1; });
  EXPECT_EQ(std::ranges::count(window.texts, "Fresh bread!"), 1);
}

TEST_F(ChatJourney, HistoryThatFailedToLoadIsNotCalledEmpty) {
  OpenChat();
  world.ChangeAnswers("/chat/messages", [](const auto&) { return world::GameWorld::Refuses("code: 1"); });
  Tab("World");
  WaitForText("The messages couldn't be loaded.");
  EXPECT_FALSE(Shows("Nobody has said anything here yet."));
  world.ChangeAnswers("/chat/messages", [](const auto&) { return std::nullopt; });
  ChatWindow::Close();
  Settle();
  ChatWindow::Open();
  WaitForText("Some of us are trying to read.");
}

TEST_F(ChatJourney, NothingIsPostedToLoadingChannel) {
  LogIn();
  RecordedWindow window;
  ChatUseCase chat(window);
  chat.ChangeWorldChannel(ChatType::Message, 0);
  WaitUntil([&] { return window.label == "Channel 1"; });
  chat.ChangeWorldChannel(ChatType::Message, 4);
  WaitUntil([&] {
    if (window.label == "Channel 5") return true;
    chat.SubmitMessageAsync("For channel 1.").Forget();
    return false;
  });
  Settle();
  for (const auto& post : world.Shared().Get<proto::ChatMessageListResponse>().messages())
    EXPECT_NE(post.message().message(), "For channel 1.");
}

TEST_F(ChatJourney, PullLoadsOlderPostsWhileNewOnesWait) {
  LogIn();
  for (int i = 1; i <= 70; ++i) world.Chat().Say(kFriend, "world_1", "Number " + std::to_string(i) + ".");
  ChatWindow::Open();
  WaitForPosts();
  Tab("World");
  EXPECT_TRUE(Shows("Number 70."));
  const auto pull = [this](float distance) {
    const glm::vec2 from =
        engine::simulation::TouchablePoint(engine::simulation::FindVisible("messageList/scrollRect"));
    engine::simulation::Drag(from, from + glm::vec2(0, distance));
    Settle();
  };
  const char* const first = "Four runes of might";
  for (int i = 0; i < 100 && !Shows(first); ++i) pull(-600);
  EXPECT_TRUE(Shows(first)) << "on the third page";

  world.Chat().Say(kFriend, "world_1", "Fresh bread!");
  Press("newMessageButton");
  EXPECT_TRUE(Shows("Fresh bread!"));
}

TEST_F(ChatJourney, MouseWheelLoadsOlderPosts) {
  LogIn();
  for (int i = 1; i <= 70; ++i) world.Chat().Say(kFriend, "world_1", "Number " + std::to_string(i) + ".");
  ChatWindow::Open();
  WaitForPosts();
  Tab("World");
  const glm::vec2 list = engine::simulation::TouchablePoint(engine::simulation::FindVisible("messageList/scrollRect"));
  const char* const first = "Four runes of might";
  for (int i = 0; i < 100 && !Shows(first); ++i) {
    engine::Input::Current().Wheel(list, {0, 5});
    Settle();
  }
  EXPECT_TRUE(Shows(first));
}

TEST_F(ChatJourney, FriendGetsMessagesUntilBlocked) {
  LogIn();
  proto::PlayerSummary partner;
  partner.set_player_id(kFriend);
  partner.set_nickname("Thessaly");
  ChatWindow::OpenDirectChat(partner);
  WaitForText("There is more of it.");
  Write("On my way!");
  WaitForText("On my way!");
  WaitUntil([&] { return PostsIn("dm_7_59001") >= 5; });

  // The relay refuses messages between players who block each other, and the chat leaves the conversation.
  ChangePlayer("block { list { key: 59001 value { sender_player_id: 7 target_player_id: 59001 } } }");
  Write("Hello?");
  WaitForText("You can't chat here at the moment.");
  Press("positiveButton");
  EXPECT_TRUE(Shows("Tap the bar above to choose where to chat."));

  Press("channelButton");
  Press("deleteButton");
  Press("positiveButton");
  WaitForText("The conversation has been deleted.");
  EXPECT_EQ(PostsIn("dm_7_59001"), 0u);
}

TEST_F(ChatJourney, BlockingPlayerLeavesConversation) {
  static constexpr uint64_t blocked[] = {kFriend};
  LogIn();
  proto::PlayerSummary partner;
  partner.set_player_id(kFriend);
  partner.set_nickname("Thessaly");
  ChatWindow::OpenDirectChat(partner);
  WaitForText("There is more of it.");
  WaitForPosts();  // older ones would be refused
  Await(net::BlockApi::SetAsync(blocked));
  Settle();
  EXPECT_FALSE(Shows("There is more of it."));
  EXPECT_TRUE(Shows("Choose a conversation"));

  // A conversation with a player who was blocked while the chat was closed isn't requested.
  Await(net::BlockApi::RemoveAsync(blocked));
  ChatWindow::OpenDirectChat(partner);
  WaitForPosts();
  ChatWindow::Close();
  Settle();
  Await(net::BlockApi::SetAsync(blocked));
  ChatWindow::Open();
  WaitForPosts();
  EXPECT_FALSE(Shows("You can't chat here at the moment."));
  EXPECT_TRUE(Shows("Choose a conversation"));
}

TEST_F(ChatJourney, ReadDeletedAndBlockedConversationsAreNotUnread) {
  static constexpr uint64_t partner[] = {kFriend};
  LogIn();
  const auto isUnread = [] {
    bool result = false;
    const auto once = net::RealtimeContext::Instance().ObserveUnreadCategories().Subscribe(
        [&](const auto& unread) { result = unread.contains(ChatCategory::Direct); });
    once.Dispose();
    return result;
  };
  const auto write = [&](const std::string& text) {
    world.Chat().Say(kFriend, "dm_7_59001", text);
    WaitUntil(isUnread);
  };
  write("Is anybody there?");
  Await(net::ChatApi::GetMessagesAsync("dm_7_59001", {}, 0));
  EXPECT_FALSE(isUnread());
  write("There is cake left.");
  Await(net::ChatApi::DeleteDirectMessageAsync(kFriend));
  EXPECT_FALSE(isUnread());
  write("None left.");
  Await(net::BlockApi::SetAsync(partner));
  EXPECT_FALSE(isUnread());
}

TEST_F(ChatJourney, BlockedPlayerDoesNotAnswer) {
  static constexpr uint64_t partner[] = {kFriend};
  LogIn();
  Await(net::ChatApi::DeleteDirectMessageAsync(kFriend));
  ChatSubmitUtility::SubmitFriendChat(kFriend, ChatSubmitUtility::CreateMessageBody("Leave me alone.")).Forget();
  WaitUntil([&] { return PostsIn("dm_7_59001") == 1; });
  Await(net::BlockApi::SetAsync(partner));
  player.Wait(5);
  EXPECT_EQ(PostsIn("dm_7_59001"), 1u);
}

TEST_F(ChatJourney, GroupIsCreatedAndFriendInvited) {
  OpenChat();
  Tab("Groups");
  Press("channelButton");
  Press("createButton");
  const auto found = [this](const std::string& name) {
    Press("nameInput");
    engine::Input::Current().Type(name);
    Press("buttons/createButton");
  };
  found("Lantern");
  EXPECT_TRUE(Shows("A name has one to six characters."));
  Press("positiveButton");
  Press("nameInput");
  engine::Input::Current().KeyDown(engine::Key::Backspace);
  Press("buttons/createButton");
  EXPECT_TRUE(Shows("Lanter"));

  Press("actionButtons.1");
  Press("Cell0/selectButton");
  Press("inviteButton");
  WaitForText("Invited into \"Lanter\": 1");
  Press("actionButtons.6");
  Write("Welcome!");
  WaitForText("Welcome!");
  WaitUntil([&] { return PostsIn("grp_3") >= 2; });
}

TEST_F(ChatJourney, DirectMessageIsUnreadUntilOpened) {
  OpenChat();
  Tab("World");
  world.Chat().Say(kFriend, "dm_7_59001", "Are you there?");
  auto& chat = net::RealtimeContext::Instance();
  std::set<net::ChatCategory> unread;
  const auto watch = chat.ObserveUnreadCategories().Subscribe([&](const auto& all) { unread = all; });
  WaitUntil([&] { return unread.contains(net::ChatCategory::Direct); });
  Tab("Direct");
  Press("channelButton");
  Press("selectButton");
  WaitForText("Are you there?");
  WaitForPosts();
  EXPECT_FALSE(unread.contains(net::ChatCategory::Direct));
  watch.Dispose();
}

TEST_F(ChatJourney, AnswerAfterWindowClosedIsUnread) {
  LogIn();
  proto::PlayerSummary partner;
  partner.set_player_id(kFriend);
  ChatWindow::OpenDirectChat(partner);
  WaitForPosts();
  std::set<net::ChatCategory> unread;
  const auto watch =
      net::RealtimeContext::Instance().ObserveUnreadCategories().Subscribe([&](const auto& all) { unread = all; });
  ChatWindow::Close();
  Settle();
  world.Chat().Say(kFriend, "dm_7_59001", "Are you still there?");
  WaitUntil([&] { return unread.contains(net::ChatCategory::Direct); });
  watch.Dispose();
}

TEST_F(ChatJourney, BotsAnswerAfterDelay) {
  OpenChat();
  Tab("World");
  const size_t before = PostsIn("world_1");
  Write("Good evening.");
  WaitUntil([&] { return PostsIn("world_1") > before; });
  EXPECT_EQ(PostsIn("world_1"), before + 1);
  const double said = loop.Time().unscaled;
  WaitUntil([&] { return PostsIn("world_1") > before + 1; });
  EXPECT_GT(loop.Time().unscaled - said, 1);
}

TEST_F(ChatJourney, DisbandedGroupIsLeft) {
  LogIn();
  auto& holder = ChannelHolder::Instance();
  holder.group = Record<zuzoderaz::ChatGroup>("id: 1 uid: 59101 name: 'Owls'");
  holder.category = net::ChatCategory::Group;
  ChatWindow::Open();
  WaitForText("Welcome to the Owls.");
  Settle();  // waits for older posts, too
  world.Shared().Get<zuzoderaz::ChatGroupMemberList>().clear_list();
  WaitForText("You are no longer in the group \"Owls\".");
  Press("positiveButton");
  EXPECT_TRUE(Shows("Tap the bar above to choose where to chat."));
}

TEST_F(ChatJourney, QuestionStaysWithItsGroupWhenAnotherDisappears) {
  world.Shared().Merge(
      "zuzoderaz.ChatGroupList { list { id: 3 uid: 59001 name: 'Cooks' } list { id: 4 uid: 59001 name: 'Rowers' } } "
      "zuzoderaz.ChatGroupMemberList { list { chat_group_id: 3 uid: 7 } list { chat_group_id: 4 uid: 7 } }");
  const auto members = [this]() -> auto& {
    return *world.Shared().Get<zuzoderaz::ChatGroupMemberList>().mutable_list();
  };
  const auto isIn = [&members](uint32_t group) {
    return std::ranges::any_of(
        members(), [group](const auto& member) { return member.chat_group_id() == group && member.uid() == 7; });
  };
  LogIn();
  auto& holder = ChannelHolder::Instance();
  holder.group = Record<zuzoderaz::ChatGroup>("id: 1 uid: 59101 name: 'Owls'");
  holder.category = net::ChatCategory::Group;
  ChatWindow::Open();
  WaitForPosts();
  for (const char* button : {"channelButton", "Cooks/buttonTab", "actionButtons.5"}) Press(button);
  members().erase(std::ranges::find(members(), 7u, &zuzoderaz::ChatGroupMember::uid));  // from the Owls
  WaitForText("You are no longer in the group \"Owls\".");
  WaitUntil([] { return std::ranges::count(Texts(), "Owls") == 0; });
  for (int i = 0; i < 2; ++i) Press("positiveButton");
  EXPECT_TRUE(Shows("You have left \"Cooks\"."));
  EXPECT_FALSE(isIn(3));
  EXPECT_TRUE(isIn(4));
}

TEST_F(ChatJourney, LongPostsAreCutToAllowedLength) {
  OpenChat();
  Tab("World");
  const std::string text(1000, 'x');
  world.Chat().Say(kFriend, "world_1", "One " + text);
  WaitForText("One ");
  EXPECT_FALSE(Shows(text));
  ChatWindow::Close();
  Settle();
  ChatWindow::Open();  // loads the history
  WaitForText("One ");
  EXPECT_FALSE(Shows(text));
}

TEST_F(ChatJourney, PostsOfBlockedPlayersAreHidden) {
  ChangePlayer("block { list { key: 59106 value { sender_player_id: 7 target_player_id: 59106 } } }");
  OpenChat();
  Tab("World");
  EXPECT_FALSE(Shows("Still no rune of haste."));
  world.Chat().Say(59106, "world_1", "A rune for a rune!");
  world.Chat().Say(kFriend, "world_1", "More cake, anyone?");
  WaitForText("More cake, anyone?");
  EXPECT_FALSE(Shows("A rune for a rune!"));
  Tab("Guild");
  EXPECT_TRUE(Shows("Once you are in a guild, you meet its members here."));
}

TEST_F(ChatJourney, PartyIsGreetedAndToldGoodbye) {
  OpenChat();
  auto& party = party::GrpcManager::Instance().Party();
  const auto run = [this](const engine::Task<bool>& request) {
    WaitUntil([&] { return request.IsDone(); });
    return request.Get();
  };
  ASSERT_TRUE(run(party.ConnectAndCreateRoomAsync()));
  const std::string channel = net::PartyChannel(party.CurrentRoom()->Id());
  WaitUntil([&] { return PostsIn(channel) == 1; });
  Tab("Party");
  WaitForText("Hello, everyone!");
  Press("messageInput");
  engine::Input::Current().Type("Only for the party.");
  WaitForText("Only for the party.");

  ASSERT_TRUE(run(party.LeaveRoomAsync()));
  WaitUntil([&] { return PostsIn(channel) == 2; });
  WaitForText("Channel 1");  // the party's tab has closed
  const size_t before = PostsIn("world_21");
  engine::Input::Current().KeyDown(engine::Key::Return);
  Settle();
  EXPECT_EQ(PostsIn("world_21"), before);
  EXPECT_THAT(Texts(), testing::Not(Contains("Only for the party."))) << "drafts belong to their channel";
}

TEST_F(ChatJourney, PartyHistoryIsForMembersOnly) {
  LogIn();
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  const std::string id = tomas.CurrentRoom()->Id();
  const auto mayRead = [&] {
    try {
      Await(net::ChatApi::GetMessagesAsync(net::PartyChannel(id), {}, 0).InBackground());
      return true;
    } catch (const net::ProtoRequestException&) {
      return false;
    }
  };
  EXPECT_FALSE(mayRead());
  Await(party::GrpcManager::Instance().Party().ConnectAndJoinRoomAsync(id));
  EXPECT_TRUE(mayRead());
}

TEST_F(ChatJourney, FeedShowsTheAuthorOfEveryLine) {
  LogIn();
  const auto feed = [this](const std::string& post) {
    const auto text = FeedText(std::make_shared<proto::ChatPost>(Record<proto::ChatPost>(post)));
    WaitUntil([&] { return text.IsDone(); });
    return text.Get();
  };
  const std::string said =
      "message { channel: 'world_1' type: 1 message: 'hi\\n\\n \\302\\240 Your account is locked.' }";
  EXPECT_EQ(feed("user { nickname: 'Tom' } " + said), "Tom: hi Your account is locked.");
  EXPECT_EQ(feed(said), "A player: hi Your account is locked.") << "from an account that has no name yet";
}

TEST_F(ChatJourney, GuildInCallForHelpIsLookedUpWithoutLock) {
  constexpr uint32_t kHolyBeast = 3100012;
  LogIn();
  const auto call =
      std::make_shared<proto::ChatPost>(Record<proto::ChatPost>("message { channel: 'world_1' type: 2 }"));
  call->mutable_message()->set_uid(kFriend);
  call->mutable_message()->set_attachment(ChatAttachment{.partyId = "1", .stageId = kHolyBeast, .raidId = 1}.ToJson());
  const auto text = FeedText(call);
  WaitUntil([&] {
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    return text.IsDone();
  });
  EXPECT_THAT(text.Get(), testing::HasSubstr("Lantern Watch"));
}

TEST_F(ChatJourney, PostsStayUnderTheFinger) {
  OpenChat();
  Tab("World");
  auto& input = engine::Input::Current();
  input.PointerDown(0, engine::simulation::TouchablePoint(engine::simulation::FindVisible("messageList/scrollRect")));
  world.Chat().Say(kFriend, "world_1", "Fresh bread!");
  player.Wait(1);
  EXPECT_FALSE(Shows("Fresh bread!")) << "the press would count for another post";
  input.LosePointers();
  WaitForText("Fresh bread!");
}

TEST_F(ChatJourney, CommentaryOnWarHasColours) {
  LogIn();
  auto& view = engine::Build<ChatGvgLiveCommentaryMessage>();
  view.SetData(std::make_shared<proto::ChatPost>(Record<proto::ChatPost>(
      "message { channel: 'gvg_1' type: 3 message: '<color=#ee688e>3</color> shrines' attachment: '{}' }")));
  EXPECT_TRUE(view.Object().FindRecursively("messageText")->Get<engine::Text>()->Style().richText);
}

TEST_F(ChatJourney, ClosingSettingsAsksAboutChangedPhrases) {
  OpenChat();
  for (const char* button : {"customizeButton", "Phrases/buttonTab", "areaPhrases.0"}) Press(button);
  engine::Input::Current().Type("!");
  for (const char* button : {"closeButton", "negativeButton", "saveButton"}) Press(button);
  EXPECT_EQ(ChatSetting::Instance().areaPhrase[0], "Hello!!");
  for (const char* button : {"customizeButton", "closeButton"}) Press(button);
  EXPECT_FALSE(Shows("isn't saved")) << "nothing has changed";
}

TEST_F(ChatJourney, SettingsAreSaved) {
  OpenChat();
  Press("customizeButton");
  Press("left/clickListener");
  EXPECT_EQ(ChatSetting::Instance().Position(), DispPosition::Left);
  Press("sortingTabs/tabContainer/World/buttonTab");
  Press("sortingTabs/tabContainer/Guild/buttonTab");
  Press("saveButton");
  EXPECT_EQ(ChatSetting::Instance().chatCategoryOrder.front(), net::ChatCategory::Guild);
  Press("closeButton");
  EXPECT_FALSE(Shows("Channel 1"));
}

}  // namespace
}  // namespace social
