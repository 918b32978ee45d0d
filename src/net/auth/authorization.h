// How this installation proves itself to the server. All of these go beside the queue, since a queued request may be
// waiting for them.

#pragma once

#include "net/call.h"

namespace proto {
class AccountAuthorize;
class AccountCertificate;
class AuthorizeInheritPassword;
class ServiceClose;
}  // namespace proto

namespace net {

struct Authorization {
  static constexpr std::string_view Store = "GooglePlay";

  // The session of the replies to these two goes with every request from then on.
  static Call<proto::AccountAuthorize> AuthAsync(std::string_view reason);
  static Call<proto::AccountAuthorize> ResetAsync();
  static Call<proto::AccountCertificate> CertificateAsync(std::string_view session, std::string_view reason);

  // Asks for the player of this installation in a world. An error in the reply means that there is none.
  static ProtoHttpClient AskForPlayer();

  // Moves an account to another device: the old one sets a password, the new one gives it with the account's code.
  static Call<proto::AccountAuthorize> InhertAsync(std::string_view code, std::string_view password);
  static Call<proto::AuthorizeInheritPassword> SetInhertPasswordAsync(std::string_view password);

  static Call<proto::ServiceClose> ClosingRepayment();
};

}  // namespace net
