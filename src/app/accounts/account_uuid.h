// The identifier of this installation's account, as the settings show it to the player.

#pragma once

#include "engine/errors.h"
#include "engine/values/guid.h"

namespace app {

class AccountUUID {
 public:
  explicit AccountUUID(const engine::Guid& guid) : guid(guid) {}
  static AccountUUID Parse(std::string_view source) {
    if (const auto guid = engine::Guid::Parse(source)) return AccountUUID(*guid);
    throw engine::FormatError("\"" + std::string(source) + "\" is no account identifier.");
  }

  std::string ToString() const { return guid.ToString(); }
  bool operator==(const AccountUUID&) const = default;

 private:
  engine::Guid guid;
};

}  // namespace app
