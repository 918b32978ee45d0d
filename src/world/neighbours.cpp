/*
 * Lets people of the world befriend listening players or apply to their guilds. Step waits for its
 * pause to pass and then calls Approach for each player who listens. Approach shuffles the people
 * and tries the errands in order until one suits somebody. Each attempt checks and changes the
 * player's records within an edit of the world, and the notice follows after it.
 */
#include "world/neighbours.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/random/random.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "streaming/notify.pb.h"
#include "world/game_world.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/friends.h"
#include "world/party/party_services.h"

namespace world {
namespace {

using NoticeType = proto::PushNotificationGenericType;
using Person = proto::PlayerSummary;

// Accepts a request that the player has sent. The request's flag must be cleared when the
// friendship is set, or the same request would be accepted again.
bool AnswersFriendRequest(Request& request, const Person& person) {
  auto& relations = *request.Private<proto::PlayerOtherList>().mutable_others();
  const auto relation = std::ranges::find(relations, person.player_id(), &proto::OtherPlayer::player_id);
  if (relation == relations.end() || !relation->is_friend_request()) return false;
  relation->set_is_friend_request(0);
  relation->set_is_friend(1);
  return true;
}

bool AsksForFriendship(Request& request, const Person& person) {
  constexpr int kMostUnanswered = 5;
  const auto& relations = request.Private<proto::PlayerOtherList>().others();
  const auto isWaiting = [](const auto& relation) { return relation.is_friend_approval() != 0; };
  // Any relation counts, whatever its flags, so only strangers ask. Together with the limit, this
  // keeps a player who never answers from collecting more than five requests.
  const bool isKnown = std::ranges::count(relations, person.player_id(), &proto::OtherPlayer::player_id) > 0;
  if (isKnown || std::ranges::count_if(relations, isWaiting) >= kMostUnanswered) return false;
  RelationTo(request, person.player_id()).set_is_friend_approval(1);
  return true;
}

// Only somebody without a guild applies, only to a guild in which the player is more than a plain
// member, and only while no earlier application of theirs is open.
bool AppliesToGuild(Request& request, const Person& person) {
  const auto& guild = request.Data().guild_info();
  const bool isOfficer = guild.guild_id() != 0 && guild.guild_member_role() != proto::GuildMemberRole::Member;
  if (!isOfficer || person.guild_id() != 0 || HasRequest(request, kApplication, guild.guild_id(), person.player_id()))
    return false;
  AddRequest(request, kApplication, guild.guild_id(), person.player_id(), person.comment());
  return true;
}

// The first that suits somebody is done.
constexpr struct Errand {
  NoticeType::Enum notice;
  bool (*attempt)(Request& request, const Person& person);
} kErrands[] = {{NoticeType::FriendRequestApproval, AnswersFriendRequest},
                {NoticeType::GuildAddRequest, AppliesToGuild},
                {NoticeType::FriendRequest, AsksForFriendship}};

LumoNotify::NotifyEvent Notice(NoticeType::Enum type, const Person& person) {
  const nlohmann::json notice = {{"type", static_cast<int>(type)},
                                 {"view", {person.nickname()}},
                                 {"extra", {{"target_player_id", person.player_id()}}}};
  LumoNotify::NotifyEvent event;
  event.set_generic(notice.dump());
  return event;
}

}  // namespace

void Neighbours::Step(int64_t nowMs) {
  if (nowMs < next) return;
  // Counted from now and not from the last due time, so a long gap between steps leads to one
  // round and not to several at once.
  next = nowMs + kPauseMs;
  for (const uint64_t playerId : world.Parties().Listening()) Approach(playerId);
}

bool Neighbours::Approach(uint64_t playerId) {
  const auto& all = world.Shared().Get<proto::PlayerSummaryList>().players();
  // A copy, because the shuffle must not reorder the shared list.
  std::vector<Person> people(all.begin(), all.end());
  auto& random = engine::SharedRandom();
  // Each round draws one of the first `left` people for the last open position: of three, any may
  // take the third, then either of the other two the second.
  for (size_t left = people.size(); left > 1; --left)
    std::swap(people[left - 1], people[static_cast<size_t>(random.Next(static_cast<int>(left)))]);

  // The errands form the outer loop, so an answer to the player's own request comes before an
  // application, whoever could do either.
  for (const Errand& errand : kErrands) {
    for (const Person& person : people) {
      bool isDone = false;
      world.Edit(playerId, [&](Request& request) { isDone = errand.attempt(request, person); });
      // The first success ends the search, so a call brings one deed at most. The deed is done
      // even if the notice isn't delivered.
      if (isDone) return world.Parties().Notify(playerId, Notice(errand.notice, person));
    }
  }
  return false;
}

}  // namespace world
