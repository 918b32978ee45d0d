// How far a party has gathered, by what its members say about themselves.

#pragma once

namespace social {

namespace party {
class PartyRoom;
}

// Everybody is online and in the lobby.
bool IsAllInLobby(const party::PartyRoom& room);
// Everybody is there and can play the stage that the leader has chosen.
bool IsAllPlayable(const party::PartyRoom& room);

}  // namespace social
