#include "features/social/party/rules/party_posts.h"

#include "features/social/party/rules/party_properties.h"
#include "streaming/party.pb.h"

namespace social::party {

using LumoParty::RoomVisibility;

bool IsOpenToCalls(const RoomProperty& room) {
  return room.RaidId() != 0 && room.Visibility() != RoomVisibility::Private && !room.Approval();
}

bool MayMemberPost(const RoomProperty& room, bool isForLeadersGuild) {
  if (room.Approval()) return false;
  return room.Visibility() == RoomVisibility::Public || IsOpenToCalls(room) ||
         (room.Visibility() == RoomVisibility::Guild && isForLeadersGuild);
}

}  // namespace social::party
