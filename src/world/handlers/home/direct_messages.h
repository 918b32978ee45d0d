#pragma once

namespace proto {
class DirectMessageListResponse;
}

namespace world {

class Request;

// The operators' messages to the player, up to their closing dates.
proto::DirectMessageListResponse DirectMessages(Request& request);

}  // namespace world
