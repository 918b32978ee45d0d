#pragma once

#include <cstdint>

namespace proto {
class FieldTopResponse;
}  // namespace proto

namespace world {

class Request;

// The player comes home: visitors whose time is up leave their thanks, and the lotteries that are due bring new ones.
void EnterRoom(Request& request, proto::FieldTopResponse& reply);
// Refuels the light in a room for another lottery. Returns false if there is no light, or if it is still full.
bool FeedLight(Request& request, uint64_t ownerId);

}  // namespace world
