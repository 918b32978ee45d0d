// Logs this installation in and receives the versions of the game's data that the server requires.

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

  // Throws if a request ends without a reply. For a banned account it succeeds (see BanStatus): the player sees a
  // message and can continue to the support dialog if there is one.
  static engine::Task<std::shared_ptr<const proto::AccountAuthorize>> Authorize(std::string reason,
                                                                                OpenSupport openSupport = {});
  // Renews the session for background requests, without a message. Returns false if that fails; the player's next own
  // request then logs in and shows the reason.
  static engine::Task<bool> RenewSession();
  // Renews each session before it ends, until the task is cancelled: streams need a valid session, too, but only
  // requests notice that it has ended.
  static engine::Task<> KeepSessionValid();
};

}  // namespace net
