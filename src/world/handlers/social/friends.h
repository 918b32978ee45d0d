// Relations between players.

#pragma once

#include "proto/common.pb.h"
#include "world/request.h"

namespace world {

// Returns the relation of the requesting player to another one, with the state of cheers.
proto::OtherPlayer RelationTo(Request& request, uint64_t playerId);
// Returns whether the requesting player could ask another one: they are no friends, neither has asked the other yet,
// and neither has blocked the other.
bool MayBefriend(Request& request, uint64_t playerId);
// Returns false if the request isn't possible, for example between friends.
bool AskForFriendship(Request& request, uint64_t askerId, uint64_t playerId);
// Lets bots accept all friend requests.
void AnswerFriendRequests(Request& request);
// Deletes all relations to a deleted player.
void EndRelations(Request& request, uint64_t playerId);

}  // namespace world
