// Handlers for failed requests. Each returns whether to send the request again. Handlers that restart the client never
// complete; the restart cancels them.

#pragma once

#include "engine/task/task.h"
#include "net/errors/error_dialogs.h"
#include "net/errors/proto_error.h"

namespace net {

// Chooses the handler by the error's level.
engine::Task<bool> HandleByLevel(const pcommon::Error& error);

// Handles a failed background request. It renews an expired session without a message, and waits for the connection if
// the request is persistent. Maintenance, newer versions and bans are left to the player's next own request.
engine::Task<bool> HandleInBackground(ProtoError::Level level, bool isPersistent);

// The realtime service uses these handlers, too.
engine::Task<bool> NotifyOnly(const pcommon::Error& error, const ErrorFormatter& formatter);
engine::Task<bool> NotifyOnlyCountdown(const pcommon::Error& error, const ErrorFormatter& formatter,
                                       Alert::LastLine countdown);
// Completes at once, without waiting for the player to close the message.
engine::Task<bool> NotifyAndBreakImmediately(const pcommon::Error& error, const ErrorFormatter& formatter);
engine::Task<bool> Panic(const pcommon::Error& error, const ErrorFormatter& formatter);

// True for refusals and cancellations, for which the player has already seen a message.
bool WasToldToPlayer(const std::exception_ptr& problem);
// Reports a failure that keeps the player from continuing: logs it, and shows a message unless there was one.
engine::Task<> ReportFailure(std::exception_ptr problem);

}  // namespace net
