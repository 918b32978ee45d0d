#pragma once

#include <cstdint>

namespace proto {
class FieldTopResponse;
}  // namespace proto

namespace world {

class Request;

// The player comes home: visitors whose time is up leave their thanks, and the lotteries that are due bring new ones.
void EnterRoom(Request& request, proto::FieldTopResponse& reply);
// It burns for another lottery. False if there is none, or it is as good as new.
bool FeedLight(Request& request, uint64_t ownerId);

}  // namespace world
