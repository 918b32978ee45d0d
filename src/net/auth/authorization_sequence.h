// Logs this installation in and learns which versions of the game's data the server wants.

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/task/task.h"

namespace proto {
class AccountAuthorize;
}

namespace net {

struct AuthorizationSequence {
  using OpenSupport = std::function<engine::Task<>()>;

  // Fails when a request ends without a reply. An account that is shut out succeeds too; see BanStatus. Its player is
  // told so, and can go on to the support dialog if there is one.
  static engine::Task<std::shared_ptr<const proto::AccountAuthorize>> Authorize(std::string reason,
                                                                                OpenSupport openSupport = {});
  // For requests in the background: without a word. False if there is no new session; the player's next own request
  // then logs in and tells them why.
  static engine::Task<bool> RenewSession();
};

}  // namespace net
