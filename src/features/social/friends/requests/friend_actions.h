// The actions on one row or a whole list of the friend screen, and their messages.

#pragma once

#include "engine/values/date_time.h"
#include "features/social/friends/rules/friend_lists.h"
#include "net/errors/api_error_code.h"

namespace social {

enum class FriendAction { ReceiveYell, SendYell, Reject, Approve, Cancel, Request, Remove, Unblock };

// The buttons of a row in this list.
std::vector<FriendAction> ActionsOf(Category category, const proto::OtherPlayer& relation);
// Tells whether the button is enabled: yells can be sent or received, and no request is open.
bool IsPossible(FriendAction action, const proto::OtherPlayer& relation);

struct FriendReactionResult {
  FriendRows targetPlayers, responsePlayers;  // `responsePlayers` are those for whom the request succeeded
  net::ApiErrorCode::Code code = net::ApiErrorCode::None;
  uint64_t yell = 0;  // points for yells
};

struct FriendRequests {
  // SendAll is for a whole list, which uses another request than a single row.
  static engine::Task<FriendReactionResult> SendAll(FriendAction action, FriendRows targets);
  static engine::Task<FriendReactionResult> Send(FriendAction action, FriendRow target);
  // Ends friendships, except with players who have logged in again meanwhile.
  static engine::Task<FriendReactionResult> Organize(FriendRows targets);
};

// Updates the lists after an action. Returns the lists that must be reloaded.
std::vector<Category> Apply(FriendAction action, const FriendReactionResult& result, Friend& lists);

std::string TextOf(FriendAction action, const FriendReactionResult& result);     // the message for a single row
std::string TextOfAll(FriendAction action, const FriendReactionResult& result);  // the message for a whole list

// The number of days without a login after which a friend is suggested for removal.
int OrganizeFriendsDay();
FriendRows LongAbsent(const FriendRows& friends, engine::DateTime now);

}  // namespace social
