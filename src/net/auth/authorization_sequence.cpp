#include "net/auth/authorization_sequence.h"

#include "app/build_information/build_information.h"
#include "app/clock/app_date_time.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "net/auth/authorization.h"
#include "net/auth/ban_status.h"
#include "net/auth/jwt_token.h"
#include "net/data_versions.h"
#include "net/errors/error_dialogs.h"
#include "net/web_config.h"
#include "pmaster/system.pb.h"
#include "proto/account.pb.h"
#include "schema/enumeration.h"

namespace net {
namespace {

using app::Term;
using engine::Task;

app::LocalizedFormatString BanText(uint64_t until) {
  if (until == 0) return Term("Title/YouArePermaBan", "");
  const auto date = app::AppDateTime::FromUnixTime(static_cast<int64_t>(until));
  return Term("Title/YouAreBanned", Term("Title/BanPeriod", date.ToString("yyyy-MM-dd HH:mm:ss")));
}

// Without a support dialog the player can't continue.
Task<> ShowAuthError(Alert alert, AuthorizationSequence::OpenSupport openSupport) {
  while (true) {
    co_await ErrorDialogs::Current().Show(alert);
    if (openSupport) co_await openSupport();
  }
}

void WarnIfExpired(const std::string& token, const std::string& reason) {
  if (token.empty() || JwtToken(token).DecodePayload().IsExpired())
    engine::LogError("Token has expired: reason: " + reason);
}

proto::BanType::Enum TakeBan(const proto::AccountAuthorize& account) {
  const auto ban = schema::Known<proto::BanType::Enum>(account.ban_type());
  BanStatus::Instance().Set(ban, account.ban_interval());
  return ban;
}

void TakeVersions(const pmaster::Version& version) {
  auto& versions = DataVersions::Instance();
  versions.master.wanted = version.master();
  versions.resource.wanted = version.resource();
  engine::AppServices().crashes->SetKey(
      "version",
      engine::Format("app:{0} master:{1} resource:{2}", version.application(), version.master(), version.resource()));
}

// The first release's world, which says 0.0.0, admits clients of later versions, though they can't play there. Later
// worlds refuse other versions themselves.
Task<> LeaveWorldOfFirstRelease(const pmaster::Version& world) {
  const auto& own = app::BuildInformation::Instance().version;
  if (world.application() != "0.0.0" || own == world.application()) co_return;
  co_await ErrorDialogs::Current().Show({.body = Term("ServerError/BodyOlderWorld", world.application(), own),
                                         .positive = Term("ServerError/ButtonBackToTitle")});
  ErrorDialogs::Current().SoftReset();
  co_await engine::Never();
}

// Not a background request: those react to a refusal by logging in.
template <class T>
Call<T> Silently(const Call<T>& login) {
  return login.With(RequestOption::None).HandledBy([](const ProtoRequestException& refusal) {
    engine::LogWarning(refusal.what());
    return engine::Finished(false);
  });
}

}  // namespace

Task<std::shared_ptr<const proto::AccountAuthorize>> AuthorizationSequence::Authorize(std::string reason,
                                                                                      OpenSupport openSupport) {
  const auto account = co_await Authorization::AuthAsync(reason);
  if (TakeBan(*account) == proto::BanType::All) {
    const auto button = openSupport ? Term("Title/Support") : app::LocalizedFormatString();
    const Alert alert{.body = BanText(account->ban_interval()), .positive = button, .backKey = {}};
    ShowAuthError(alert, openSupport).Forget();
    co_return account;
  }
  WarnIfExpired(account->token(), reason);
  const auto certificate = co_await Authorization::CertificateAsync(account->token(), reason);
  co_await LeaveWorldOfFirstRelease(certificate->version());
  TakeVersions(certificate->version());
  co_return account;
}

Task<bool> AuthorizationSequence::RenewSession() {
  const std::string reason = "reauth";
  try {
    const auto account = co_await Silently(Authorization::AuthAsync(reason));
    if (TakeBan(*account) == proto::BanType::All) {
      ProtoHttpConfig::SetSessionId("");
      co_return false;
    }
    TakeVersions((co_await Silently(Authorization::CertificateAsync(account->token(), reason)))->version());
    co_return true;
  } catch (const std::exception&) {
    engine::LogException(std::current_exception());
    co_return false;
  }
}

Task<> AuthorizationSequence::KeepSessionValid() {
  constexpr int64_t kSecondsBeforeEnd = 60;
  constexpr double kSecondsBetweenAttempts = 10;
  std::string known;
  int64_t end = 0;  // unknown
  while (true) {
    co_await engine::Seconds(1, engine::Clock::Unscaled);
    const std::string& token = ProtoHttpConfig::GetSessionId();
    if (token != known) end = token.empty() ? 0 : JwtToken(token).DecodePayload().exp;
    known = token;
    if (end == 0 || app::AppDateTime::ToUnixTime() < end - kSecondsBeforeEnd) continue;
    co_await RenewSession();
    // Also after a success: the new session may seem to end at once, if the server's clocks differ.
    co_await engine::Seconds(kSecondsBetweenAttempts, engine::Clock::Unscaled);
  }
}

}  // namespace net
