// What a player can do about a guild that they aren't in, and what they are told when it is refused.

#pragma once

#include <vector>

#include "net/errors/api_error_code.h"

namespace proto {
class GuildDetail;
}

namespace guild {

enum class JoinAction { Join, Request, CancelRequest, AcceptInvitation, RefuseInvitation };

// The buttons, the first one first. An invitation goes before everything else.
std::vector<JoinAction> JoinActionsOf(const proto::GuildDetail& detail);

// The term for a refused join; `needsApproval` if it was a request.
const char* JoinRefusalTerm(net::ApiErrorCode::Code code, bool needsApproval);

}  // namespace guild
