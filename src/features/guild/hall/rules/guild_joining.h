// What a player can do about a guild that they aren't in, and what they are told when it is refused.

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

// The buttons, the first one first. An invitation goes before everything else.
std::vector<JoinAction> JoinActionsOf(const proto::GuildDetail& detail);

// The term for a refused join; `needsApproval` if it was a request.
const char* JoinRefusalTerm(net::ApiErrorCode::Code code, bool needsApproval);

// Who has left a guild can't join or found another for a while: until when, or none if the time is over.
std::optional<engine::DateTime> WaitsUntil(const proto::GuildPenalty& penalty);

}  // namespace guild
