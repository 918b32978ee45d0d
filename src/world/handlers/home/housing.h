#pragma once

namespace proto {
class FieldTopResponse;
}  // namespace proto

namespace world {

class Request;

// The player comes home: visitors whose time is up leave their thanks, and the lotteries that are due bring new ones.
void EnterRoom(Request& request, proto::FieldTopResponse& reply);

}  // namespace world
