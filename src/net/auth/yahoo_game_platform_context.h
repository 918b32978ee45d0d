// The id token from the login at the external platform for desktop players; empty for all others.

#pragma once

#include <string>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace net {

class YahooGamePlatformContext : public app::Singleton<YahooGamePlatformContext, app::Lifetime::Process> {
 public:
  void SaveIdToken(std::string token) { idToken.Set(std::move(token)); }
  void SaveGamePlatformId(std::string id) { gamePlatformId.Set(std::move(id)); }

  rx::Observable<std::string> ObserveIdToken() const { return idToken; }
  rx::Observable<std::string> ObserveGamePlatformId() const { return gamePlatformId; }

 private:
  rx::ReactiveProperty<std::string> idToken, gamePlatformId;
};

}  // namespace net
