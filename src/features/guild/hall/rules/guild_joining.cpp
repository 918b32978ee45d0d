/*
 * Decides what a player can do about a guild they haven't joined, which message explains a
 * refusal, and how long a penalty for leaving lasts. The functions keep no state; they work on
 * server replies, and only WaitsUntil also depends on the current time.
 */
#include "features/guild/hall/rules/guild_joining.h"

#include "app/clock/app_date_time.h"
#include "net/api/enumerations.h"
#include "proto/guild.pb.h"

namespace guild {

std::vector<JoinAction> JoinActionsOf(const proto::GuildDetail& detail) {
  // Tested before the join request, so a player with both an invitation and an open request sees
  // just the invitation's buttons.
  if (detail.is_invited() != 0) return {JoinAction::AcceptInvitation, JoinAction::RefuseInvitation};
  if (detail.is_join_requesting() != 0) return {JoinAction::CancelRequest};
  const bool needsApproval = detail.guild().join_type() == static_cast<uint32_t>(net::GuildJoinType::Approval);
  return {needsApproval ? JoinAction::Request : JoinAction::Join};
}

const char* JoinRefusalTerm(net::ApiErrorCode::Code code, bool needsApproval) {
  switch (code) {
    case net::ApiErrorCode::GuildMemberLimitError:
      return "Guild/TopMessageJoinErrorOver";
    case net::ApiErrorCode::NoAddOrRemoveGuildMemberInGvgError:
      return "Guild/TopMessageJoinErrorGvG";
    case net::ApiErrorCode::GveInSessionError:
      return "GvE/DialogBodyFunctionalLimitation";
    // Only this general message depends on needsApproval; the cases above read the same for
    // joining and asking.
    default:
      return needsApproval ? "Guild/TopMessageJoinRequestError" : "Guild/TopMessageJoinError";
  }
}

std::optional<engine::DateTime> WaitsUntil(const proto::GuildPenalty& penalty) {
  const auto left = app::AppDateTime::TryParseDateTime(penalty.last_leaving_at());
  if (!left) return std::nullopt;
  // The interval is in seconds: leaving at 12:00 with 3600 gives 13:00. At exactly 13:00 the end
  // is still returned, as only a later time counts as over. A leaving date that can't be parsed
  // means no wait.
  const auto end = left->AddSeconds(static_cast<double>(penalty.interval()));
  return app::AppDateTime::Now() > end ? std::nullopt : std::optional(end);
}

}  // namespace guild
