#include "net/auth/authorization.h"

#include "app/accounts/owner.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "net/errors/error_handlers.h"
#include "net/web_config.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"

namespace net {
namespace {

std::string Uuid() { return app::Owner::GetGuid().ToString(); }

void TakeSession(const ProtoReply& reply) {
  ProtoHttpConfig::SetSessionId(reply.As<proto::AccountAuthorize>()->token());
}

// The usual answer to "not authorised" is to authorise, which would go round in circles here.
engine::Task<bool> HandleRefusal(ProtoRequestException refusal) {
  const bool isCircle = refusal.level == static_cast<int64_t>(ProtoError::Level::Unauthorized);
  return isCircle ? Panic(*refusal.error, ErrorFormatter::Api()) : HandleError(refusal);
}

}  // namespace

Call<proto::AccountAuthorize> Authorization::AuthAsync(std::string_view reason) {
  return Post(
             "/account/authorize",
             {{"uuid", Uuid()}, {"store", Store}, {"device", engine::AppServices().device->Name()}, {"reason", reason}})
      .Parallel()
      .With(RequestOption::ThrowOnError)
      .HandledBy(HandleRefusal)
      .Do(TakeSession);
}

Call<proto::AccountCertificate> Authorization::CertificateAsync(std::string_view session, std::string_view reason) {
  return Post("/account/certificate", {{"session", session}, {"reason", reason}})
      .Parallel()
      .With(RequestOption::ThrowOnError)
      .HandledBy(HandleRefusal);
}

Call<proto::AccountAuthorize> Authorization::ResetAsync() {
  return Post("/account/reset", {{"uuid", Uuid()}}).Parallel().Do(TakeSession);
}

ProtoHttpClient Authorization::AskForPlayer() {
  return Post("/account/exist", {{"uuid", Uuid()}, {"store", Store}, {"device", engine::AppServices().device->Name()}})
      .Parallel();
}

Call<proto::AccountAuthorize> Authorization::InhertAsync(std::string_view code, std::string_view password) {
  return Post("/account/inherit", {{"uuid", Uuid()}, {"store", Store}, {"code", code}, {"password", password}})
      .Parallel();
}

Call<proto::AuthorizeInheritPassword> Authorization::SetInhertPasswordAsync(std::string_view password) {
  return Post("/account/inherit/password", {{"uuid", Uuid()}, {"password", password}}).Parallel();
}

Call<proto::ServiceClose> Authorization::ClosingRepayment() { return Get("/closing/repayment"); }

}  // namespace net
