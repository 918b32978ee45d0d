#pragma once

namespace proto {
class FieldTopResponse;
}

namespace world {

class Request;

// Lists the login bonuses that the player can receive today.
void AddDueLoginBonuses(Request& request, proto::FieldTopResponse& reply);

}  // namespace world
