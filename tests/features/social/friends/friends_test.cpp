#include "features/social/friends/requests/friend_actions.h"

#include <future>

#include "engine/scene/scene_object.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "proto/player.pb.h"
#include "scene/back_key_event.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "support/notice.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "world/notices.h"
#include "world/server/api.h"

namespace social {
namespace {

using enum FriendAction;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

master::PlayerOtherSummaryData Player(uint64_t id, const std::string& name, const std::string& relation = {}) {
  auto summary = std::make_shared<proto::PlayerSummary>();
  summary->set_nickname(name);
  auto data = std::make_shared<master::PlayerSummaryData>();
  data->player = summary;
  auto other = Record<proto::OtherPlayer>(relation);
  other.set_player_id(id);
  return {other, data};
}

TEST(FriendLists, ListsShareTheirRows) {
  Friend lists;
  lists.ResetList(Category::Friend, {Player(1, "Ada", "can_send_yell: 1"), Player(2, "Bo", "is_blocking: 1")});
  lists.ResetList(Category::Remove, {Player(1, "Ada", "can_send_yell: 1")});
  EXPECT_EQ(lists.GetList(Category::Friend).size(), 1u);
  EXPECT_EQ(lists.GetNum(Category::Friend), 2u) << "blocked friends count";
  EXPECT_TRUE(lists.GetTabBadge(Category::Friend));

  const auto& row = lists.GetList(Category::Remove).front();
  Apply(SendYell, {.targetPlayers = {row}, .responsePlayers = {row}}, lists);
  EXPECT_FALSE(lists.GetTabBadge(Category::Friend));
  lists.RemoveData(Category::Friend, 404);
  EXPECT_EQ(lists.GetNum(Category::Friend), 2u);
}

TEST(FriendActions, DependOnListAndRelation) {
  const struct {
    Category category;
    std::string relation;
    std::vector<FriendAction> actions;
  } cases[] = {{Category::Friend, "is_friend: 1", {ReceiveYell, SendYell}},
               {Category::Remove, "is_friend: 1", {Remove}},
               {Category::Search, "is_friend: 1", {ReceiveYell, SendYell}},
               {Category::Search, "is_friend_approval: 1", {Reject, Approve}},
               {Category::Recommended, "is_friend_request: 1", {Cancel}},
               {Category::Recommended, "", {Request}}};
  for (const auto& c : cases) EXPECT_EQ(ActionsOf(c.category, Record<proto::OtherPlayer>(c.relation)), c.actions);
}

TEST(FriendActions, MissingRequestIsRemovedFromList) {
  Friend lists;
  lists.ResetList(Category::ApprovalPending, {Player(1, "Ada"), Player(2, "Bo")});
  const auto rows = lists.GetList(Category::ApprovalPending);
  Apply(Approve, {.targetPlayers = {rows[0]}, .code = net::ApiErrorCode::NoneFriendRequestError}, lists);
  EXPECT_EQ(lists.GetList(Category::ApprovalPending).size(), 1u);
  Apply(Approve, {.targetPlayers = {rows[1]}, .code = net::ApiErrorCode::FriendLimitError}, lists);
  EXPECT_EQ(lists.GetList(Category::ApprovalPending).size(), 1u);
}

TEST(FriendActions, RefusalForSeveralPlayersReloadsList) {
  Friend lists;
  lists.ResetList(Category::ApprovalPending, {Player(1, "Ada"), Player(2, "Bo")});
  const FriendReactionResult refused{.targetPlayers = lists.GetList(Category::ApprovalPending),
                                     .code = net::ApiErrorCode::NoneFriendRequestError};
  EXPECT_THAT(Apply(Approve, refused, lists), ElementsAre(Category::ApprovalPending));
  EXPECT_EQ(lists.GetList(Category::ApprovalPending).size(), 2u) << "one of them may have withdrawn";
}

TEST(FriendActions, CancelledRequestNeedsServersConfirmation) {
  Friend lists;
  lists.ResetList(Category::Applying, {Player(1, "Ada")});
  const auto row = lists.GetList(Category::Applying).front();
  EXPECT_THAT(Apply(Cancel, {.targetPlayers = {row}}, lists), IsEmpty());
  EXPECT_THAT(lists.GetList(Category::Applying), IsEmpty());
  // The other player may have accepted, or the request may still exist.
  const FriendReactionResult refused{.targetPlayers = {row}, .code = net::ApiErrorCode::NoneFriendRequestIsFriendError};
  EXPECT_THAT(Apply(Cancel, refused, lists), ElementsAre(Category::Friend, Category::Applying));
}

struct FriendJourney : support::JourneyTest {
  const proto::OtherPlayer& Relation(uint64_t id) {
    const auto& others = world.Player().Get<proto::PlayerOtherList>().others();
    return *std::ranges::find(others, id, &proto::OtherPlayer::player_id);
  }
};

TEST_F(FriendJourney, PlayerYellsAcceptsAndSearches) {
  Open("friend");
  EXPECT_THAT(Texts(), Contains("Thessaly"));
  const auto yell = Stored().player().yell();
  Press("buttonYellAll");
  EXPECT_EQ(Stored().player().yell(), yell + 40);

  Press("Requests to you/buttonTab");
  RefuseNext("/friend/request/approve", net::ApiErrorCode::TargetFriendLimitError);
  Press("buttonApprove");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Brannoch")) << "the request stays";
  Press("buttonApprove");
  EXPECT_TRUE(Relation(59003).is_friend());
  EXPECT_THAT(Texts(), Contains("Nobody is waiting for your answer."));

  PlayerProfileDialogEvents::Instance().friendRemove.OnNext({});
  Settle();
  Press("Suggestions/buttonTab");  // this list isn't loaded yet
  Press("buttonRequestAll");
  Press("positiveButton");
  EXPECT_TRUE(Relation(sample::kFenwick).is_friend_request());
}

TEST_F(FriendJourney, RequestAcceptedInListIsNotAskedAnyMore) {
  Open("friend");
  Press("Requests to you/buttonTab");
  world.Edit(0, [](world::Request& request) {
    world::TellOf(request, proto::PushNotificationGenericType::FriendRequest, 59003, sample::kMira);
  });
  WaitForText("Brannoch wants to be your friend.");
  Press("buttonApprove");
  EXPECT_FALSE(Shows("Brannoch wants to be your friend."));
}

TEST_F(FriendJourney, RequestThatArrivesDuringQuestionIsNotDeclined) {
  Open("friend");
  Press("Requests to you/buttonTab");
  Press("buttonRejectAll");
  world.Player().Merge("proto.PlayerOtherList { others { player_id: 59002 is_friend_approval: 1 } }");
  support::HearNotice(proto::PushNotificationGenericType::FriendRequestApproval, "Garrick");
  WaitUntil([] { return std::ranges::count(Texts(), "Fenwick") == 1; });
  Press("positiveButton");
  EXPECT_FALSE(Relation(59003).is_friend_approval());
  EXPECT_TRUE(Relation(sample::kFenwick).is_friend_approval());
}

TEST_F(FriendJourney, BadgeStaysAtHomeUntilAllFriendsAreCheered) {
  const auto badge = [] { return common::BadgePolling::Instance().GetBadgeState(common::ContentType::Friend); };
  const auto goHome = [this] {
    scene::Transition::Jump("field_normal");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  };
  Open("friend");
  Press("Requests to you/buttonTab");
  Press("buttonApprove");
  goHome();
  EXPECT_EQ(badge(), 1);
  Press("buttonFriend/button");
  Press("buttonReceiveAll");
  Press("buttonYellAll");
  goHome();
  EXPECT_EQ(badge(), 0);
}

TEST_F(FriendJourney, OtherPlayersAreSuggestedOnRequest) {
  Open("friend");
  Press("Suggestions/buttonTab");
  EXPECT_TRUE(Shows("Fenwick"));
  Press("buttonReload");
  EXPECT_FALSE(Shows("Fenwick"));

  world.ChangeAnswers("/player/recommend/list", [now = world.UnixNow()](const auto&) {
    const auto same = Record<proto::PlayerRecommendList>("others { player_id: 59101 }");
    return std::optional(world::RecordAnswer(same.SerializeAsString(), now));
  });
  Press("buttonReload");
  Press("buttonReload");
  WaitForText("There is nobody else to suggest");
}

TEST_F(FriendJourney, PlayersWhoBlockThePlayerArentSuggested) {
  (*world.Player(sample::kFenwick).Get<proto::StoredData>().mutable_block()->mutable_list())[sample::kMira];
  Open("friend");
  Press("Suggestions/buttonTab");
  EXPECT_TRUE(Shows("Garrick"));
  EXPECT_FALSE(Shows("Fenwick"));
}

TEST_F(FriendJourney, NoListIsCalledEmptyWhileItLoads) {
  const auto openSlowly = [this](const char* tab, const char* path, const char* note) {
    std::promise<void> reply;
    world.ChangeAnswers(path, [held = reply.get_future().share()](const auto&) {
      held.wait();
      return std::nullopt;
    });
    player.Touch(tab);
    player.Wait(1);
    EXPECT_FALSE(Shows(note));
    reply.set_value();
    Settle();
  };
  world.Player().Get<proto::PlayerOtherList>().Clear();
  Open("friend");
  openSlowly("Blocked/buttonTab", "/block/list", "You block nobody.");
  EXPECT_TRUE(Shows("You block nobody."));

  Press("Your requests/buttonTab");
  EXPECT_TRUE(Shows("You have no open requests."));
  Press("Search/buttonTab");
  Press("searchField");
  engine::Input::Current().Type("fenwick");
  Press("buttonSearch");
  Press("buttonRequest");
  openSlowly("Your requests/buttonTab", "/friend/request/list", "You have no open requests.");
  EXPECT_TRUE(Shows("Fenwick"));
}

TEST_F(FriendJourney, NoRequestsCanBeSentAtLimit) {
  std::string asked;
  for (size_t i = 0; i < Friend::ApplyingMaxNum; ++i) asked += "others { player_id: 59001 is_friend_request: 1 }";
  world.Player().Merge("proto.PlayerOtherList {" + asked + "}");
  Open("friend");
  Press("Suggestions/buttonTab");
  EXPECT_FALSE(engine::simulation::FindVisible("buttonRequestAll").Get<engine::Button>()->IsInteractable());
}

TEST_F(FriendJourney, SearchShowsSentRequest) {
  Open("friend");
  Press("Search/buttonTab");
  Press("searchField");
  engine::Input::Current().Type("fenwick");
  Press("buttonSearch");
  Press("buttonRequest");
  EXPECT_THAT(Texts(), Contains("Your request has been sent."));

  // The notice reloads the lists.
  support::HearNotice(proto::PushNotificationGenericType::FriendRequestApproval, "Brannoch");
  Press("buttonCancel");
  EXPECT_THAT(Texts(), Contains("Fenwick")) << "he can be asked again";
  for (const char* button :
       {"buttonRequest", "Your requests/buttonTab", "buttonCancellationAll", "positiveButton", "Search/buttonTab"})
    Press(button);
  EXPECT_THAT(Texts(), Contains("Fenwick")) << "after a withdrawal in another list, too";
}

TEST_F(FriendJourney, SearchDoesNotMentionRequestsToSuggestedPlayers) {
  Open("friend");
  for (const char* button : {"Suggestions/buttonTab", "buttonRequest", "Search/buttonTab"}) Press(button);
  EXPECT_TRUE(Shows("Who are you looking for?"));
}

TEST_F(FriendJourney, SearchResultsStayWhileTypingNextWord) {
  Open("friend");
  Press("Search/buttonTab");
  Press("searchField");
  engine::Input::Current().Type("Thess");
  Press("buttonSearch");
  Press("searchField");
  engine::Input::Current().Type("x");
  Settle();
  support::HearNotice(proto::PushNotificationGenericType::FriendRequestApproval, "Brannoch");
  Settle();
  EXPECT_THAT(Texts(), Contains("Thessaly"));
}

TEST_F(FriendJourney, ReturnFromGuildReopensProfile) {
  Open("friend");
  Press("Search/buttonTab");
  Press("searchField");
  engine::Input::Current().Type("Thess");
  Press("buttonSearch");
  Press("icon/button");
  Press("guildButton");
  EXPECT_EQ(Scene(), "guild_top");
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_EQ(Scene(), "friend");
  EXPECT_THAT(Texts(), Contains("Thess"));
  Press("PlayerProfileDialogView(Clone)/closeButton");
}

}  // namespace
}  // namespace social
