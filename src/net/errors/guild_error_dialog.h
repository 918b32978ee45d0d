// The two answers about guilds that the player must hear wherever they are.

#pragma once

#include "engine/task/task.h"

namespace net {

struct GuildErrorDialog {
  // Done when the player has closed it. It is open once, however many replies say so.
  static engine::Task<> NoMember();
  static bool IsNoMemberOpen();
  // Leads back to the field.
  static void NotExistBackField();
};

}  // namespace net
