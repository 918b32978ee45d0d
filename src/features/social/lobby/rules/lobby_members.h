// Checks whether all members of a party are present and able to play the stage.

#pragma once

#include <string>

namespace social {

namespace party {
class PartyRoom;
}

// All members are online and in the lobby.
bool IsAllInLobby(const party::PartyRoom& room);
// All members are present and can play the stage that the leader has chosen.
bool IsAllPlayable(const party::PartyRoom& room);
// The names of those who can't.
std::string NamesOfUnable(const party::PartyRoom& room);

}  // namespace social
