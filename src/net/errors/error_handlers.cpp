#include "net/errors/error_handlers.h"

#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "net/auth/authorization_sequence.h"
#include "net/auth/ban_status.h"
#include "net/errors/error_dialogs.h"
#include "net/errors/request_exceptions.h"
#include "pcommon/common.pb.h"
#include "schema/enumeration.h"

namespace net {
namespace {

using app::Term;
using engine::Task;

ErrorDialogs& Dialogs() { return ErrorDialogs::Current(); }

Task<bool> Restart() {
  Dialogs().SoftReset();
  co_await engine::Never();
  co_return false;
}

Task<bool> ShowAndRestart(Alert alert, std::function<void()> first = {}) {
  co_await Dialogs().Show(alert);
  if (first) first();
  co_return co_await Restart();
}

Task<bool> ShowAndGiveUp(Alert alert) {
  co_await Dialogs().Show(alert);
  co_return false;
}

Task<bool> ShowAndLeave(Alert alert) {
  co_await Dialogs().Show(alert);
  // Change the scene at the end of the frame, so that the caller receives the result before its scene ends.
  engine::FrameLoop::Current().Once(engine::Phase::EndOfFrame, [] { Dialogs().Jump("field_normal"); }).Forget();
  co_return false;
}

Task<bool> OfferRetry(Alert alert) {
  const auto pressed = co_await Dialogs().Show(alert);
  if (pressed == AlertButton::Negative) co_await Restart();
  co_return true;
}

app::LocalizedFormatString Message(const pcommon::Error& error, const ErrorFormatter& formatter) {
  return ProtoError::GetDialogBody(formatter.Format(error));
}

Task<bool> ClientUpdate(const pcommon::Error& error) {
  const auto body = Message(error, ErrorFormatter::Api());
  return ShowAndRestart({.body = ProtoError::Concat(ProtoError::GetDialogTitle(error.code()), body),
                         .positive = Term("ServerError/ButtonUpdate")},
                        [url = error.store_url()] {
                          if (url.empty()) return engine::LogError("Store url is null or empty");
                          engine::AppServices().system->OpenAddress(url);
                        });
}

Task<bool> Maintenance(const pcommon::Error& error) {
  const auto body = ProtoError::GetDialogBody(error.msg());
  return ShowAndRestart({.body = ProtoError::Concat(ProtoError::GetDialogTitle(error.code()), body),
                         .positive = Term("ServerError/ButtonBackToTitle")});
}

// Logs in again without a message; the request is then repeated with the new session.
Task<bool> Unauthorized() {
  bool isAuthorized = false;
  try {
    co_await AuthorizationSequence::Authorize("reauth");
    isAuthorized = true;
  } catch (const std::exception&) {
    engine::LogException(std::current_exception());
  }
  if (!isAuthorized) co_await Restart();
  // A banned account can't continue; the player has already seen the message.
  if (BanStatus::Instance().BanType() == proto::BanType::All) co_await engine::Never();
  co_return true;
}

Task<bool> VersionDifference() {
  return ShowAndRestart(
      {.body = Term("ServerError/BodyVersionDifference"), .positive = Term("ServerError/ButtonBackToTitle")});
}

Task<bool> RedirectField(const pcommon::Error& error) {
  return ShowAndLeave({.body = Message(error, ErrorFormatter::Api()), .positive = Term("Close")});
}

Task<bool> NotReachable() {
  return OfferRetry({.body = Term("ServerError/BodyNotReachable"),
                     .positive = Term("ServerError/ButtonRetry"),
                     .negative = Term("ServerError/ButtonBackToTitle")});
}

Task<bool> NetworkConnect() {
  return ShowAndRestart({.body = Term("ServerError/BodyNetwork"), .positive = Term("ServerError/ButtonBackToTitle")});
}

// Returns the message of a failure, or null if the player was told already.
const char* MessageOf(const std::exception_ptr& problem) {
  try {
    std::rethrow_exception(problem);
  } catch (const ProtoRequestException&) {
    return nullptr;
  } catch (const engine::Cancelled&) {
    return nullptr;
  } catch (const engine::WriteError&) {
    return "Dialog/ErrorFileSaveError";
  } catch (...) {
    return "Dialog/UnexpectedError";
  }
}

}  // namespace

Task<bool> NotifyOnly(const pcommon::Error& error, const ErrorFormatter& formatter) {
  return ShowAndGiveUp({.body = Message(error, formatter), .positive = Term("ServerError/ButtonClose")});
}

Task<bool> NotifyOnlyCountdown(const pcommon::Error& error, const ErrorFormatter& formatter,
                               Alert::LastLine countdown) {
  return ShowAndGiveUp({.body = Message(error, formatter),
                        .positive = Term("ServerError/ButtonClose"),
                        .countdown = std::move(countdown)});
}

Task<bool> NotifyAndBreakImmediately(const pcommon::Error& error, const ErrorFormatter& formatter) {
  Dialogs()
      .Show({.body = Message(error, formatter), .positive = Term("ServerError/ButtonClose"), .isBoundToScene = true})
      .Forget();
  return engine::Finished(false);
}

Task<bool> Panic(const pcommon::Error& error, const ErrorFormatter& formatter) {
  return ShowAndRestart({.body = ProtoError::GetDialogBodyWithErrorCode(formatter.Format(error), error.code()),
                         .positive = Term("ServerError/ButtonBackToTitle")});
}

Task<bool> HandleByLevel(const pcommon::Error& error) {
  using Level = ProtoError::Level;
  const auto formatter = ErrorFormatter::Api();
  switch (schema::Known<Level>(error.level())) {
    case Level::ClientUpdate:
      return ClientUpdate(error);
    case Level::Maintenance:
      return Maintenance(error);
    case Level::NotifyOnly:
      return NotifyOnly(error, formatter);
    case Level::Unauthorized:
      return Unauthorized();
    case Level::MasterUpdate:
    case Level::ResourceUpdate:
      return VersionDifference();
    case Level::RedirectField:
      return RedirectField(error);
    case Level::NotifyAndBreakImmediately:
      return NotifyAndBreakImmediately(error, formatter);
    case Level::NotReachable:
      return NotReachable();
    case Level::NetworkConnect:
      return NetworkConnect();
    default:
      return Panic(error, formatter);
  }
}

Task<bool> HandleInBackground(ProtoError::Level level, bool isPersistent) {
  using enum ProtoError::Level;
  constexpr double kSecondsBetweenAttempts = 10;
  if (level == Unauthorized && co_await AuthorizationSequence::RenewSession()) co_return true;
  const bool mayPass = level == NetworkConnect || level == NotReachable || level == Unauthorized;
  if (!isPersistent || !mayPass) co_return false;
  co_await engine::Seconds(kSecondsBetweenAttempts, engine::Clock::Unscaled);
  co_return true;
}

bool WasToldToPlayer(const std::exception_ptr& problem) { return !MessageOf(problem); }

Task<> ReportFailure(std::exception_ptr problem) {
  engine::LogException(problem);
  if (const char* const message = MessageOf(problem))
    co_await Dialogs().Show({.body = Term(message), .positive = Term("Close")});
}

}  // namespace net
