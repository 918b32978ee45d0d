// A player's possible actions for a guild that they aren't in, and the messages for refused requests.

#pragma once

#include <optional>
#include <vector>

#include "engine/values/date_time.h"
#include "net/errors/api_error_code.h"

namespace proto {
class GuildDetail;
class GuildPenalty;
}  // namespace proto

namespace guild {

enum class JoinAction { Join, Request, CancelRequest, AcceptInvitation, RefuseInvitation };

// Returns the actions in the order of their buttons. An invitation replaces all other actions.
std::vector<JoinAction> JoinActionsOf(const proto::GuildDetail& detail);

// Returns the term for a refused request. `needsApproval`: the player has only asked to join.
const char* JoinRefusalTerm(net::ApiErrorCode::Code code, bool needsApproval);

// After leaving a guild, a player must wait before joining or founding another. Returns the end of that time, or none
// if it is over.
std::optional<engine::DateTime> WaitsUntil(const proto::GuildPenalty& penalty);

}  // namespace guild
