// What the player can do with one row of a list or with a whole list, and what they are told about it.

#pragma once

#include "engine/values/date_time.h"
#include "features/social/friends/rules/friend_lists.h"
#include "net/errors/api_error_code.h"

namespace social {

enum class FriendAction { ReceiveYell, SendYell, Reject, Approve, Cancel, Request, Remove, Unblock };

// The buttons of a row.
std::vector<FriendAction> ActionsOf(Category category, const proto::OtherPlayer& relation);
// Whether it can be pressed: a yell waits or can be sent, no request is open.
bool IsPossible(FriendAction action, const proto::OtherPlayer& relation);

struct FriendReactionResult {
  FriendRows targetPlayers, responsePlayers;  // those for which the server has done it
  net::ApiErrorCode::Code code = net::ApiErrorCode::None;
  uint64_t yell = 0;  // points for yells
};

struct FriendRequests {
  // For a whole list. A list needs other addresses than a single row.
  static engine::Task<FriendReactionResult> SendAll(FriendAction action, FriendRows targets);
  static engine::Task<FriendReactionResult> Send(FriendAction action, FriendRow target);
  // Ends friendships. Players who have come back meanwhile stay.
  static engine::Task<FriendReactionResult> Organize(FriendRows targets);
};

// What changes in the lists by it. Some lists have to be loaded anew; they are returned.
std::vector<Category> Apply(FriendAction action, const FriendReactionResult& result, Friend& lists);

std::string TextOf(FriendAction action, const FriendReactionResult& result);     // for a row
std::string TextOfAll(FriendAction action, const FriendReactionResult& result);  // for a list

// Friends who haven't been there for so many days are offered for removal.
int OrganizeFriendsDay();
FriendRows LongAbsent(const FriendRows& friends, engine::DateTime now);

}  // namespace social
