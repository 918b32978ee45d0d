// How the people of this world relate to each other.

#pragma once

#include "proto/common.pb.h"
#include "world/request.h"

namespace world {

// How that person relates to the player who asks, cheers included.
proto::OtherPlayer RelationTo(Request& request, uint64_t playerId);
// False if it makes no sense between the two.
bool AskForFriendship(Request& request, uint64_t askerId, uint64_t playerId);
// Bots accept whoever asks them.
void AnswerFriendRequests(Request& request);
// Nobody knows the player any more.
void EndRelations(Request& request, uint64_t playerId);

}  // namespace world
