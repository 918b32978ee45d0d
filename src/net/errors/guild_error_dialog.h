// The two answers about guilds that the player must hear wherever they are.

#pragma once

#include <functional>

namespace net {

struct GuildErrorDialog {
  static void NoMember(std::function<void()> closed = {});
  // Leads back to the field.
  static void NotExistBackField();
};

}  // namespace net
