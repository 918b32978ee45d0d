// Posts in the chat with which members look for players. The leader's posts invite all readers, since the leader
// decides who may join.

#pragma once

namespace social::party {

class RoomProperty;

// Tells whether other members' posts invite their readers, too: at a raid, where everybody may call for help. Not if
// the leader wants only invited players, or decides about each one.
bool IsOpenToCalls(const RoomProperty& room);

// Tells whether readers can join after the post of a member who doesn't lead.
bool MayMemberPost(const RoomProperty& room, bool isForLeadersGuild);

}  // namespace social::party
