// What the client does about a failed request. Each task ends with whether to send it again. Those that restart the
// client never end by themselves: the restart ends them.

#pragma once

#include "engine/task/task.h"
#include "net/errors/error_dialogs.h"
#include "net/errors/proto_error.h"

namespace net {

// By the error's level.
engine::Task<bool> HandleByLevel(const pcommon::Error& error);

// For a request in the background: an ended session is renewed without a word, and a persistent one waits for the
// connection. Maintenance, a newer version and a ban are left to the player's next own request.
engine::Task<bool> HandleInBackground(ProtoError::Level level, bool isPersistent);

// The answers that the realtime service shares.
engine::Task<bool> NotifyOnly(const pcommon::Error& error, const ErrorFormatter& formatter);
engine::Task<bool> NotifyOnlyCountdown(const pcommon::Error& error, const ErrorFormatter& formatter,
                                       Alert::LastLine countdown);
// Ends at once, while the player still reads.
engine::Task<bool> NotifyAndBreakImmediately(const pcommon::Error& error, const ErrorFormatter& formatter);
engine::Task<bool> Panic(const pcommon::Error& error, const ErrorFormatter& formatter);

// Refusals and cancellations have had a message of their own.
bool WasToldToPlayer(const std::exception_ptr& problem);
// For a failure that stops the player: logs it, and shows a message unless there was one.
engine::Task<> ReportFailure(std::exception_ptr problem);

}  // namespace net
