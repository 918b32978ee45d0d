// Messages about guilds that can appear on any screen. Each is shown only once at a time.

#pragma once

#include "engine/task/task.h"

namespace net {

struct GuildErrorDialog {
  // Completes when the player has closed the dialog.
  static engine::Task<> NoMember();
  static bool IsNoMemberOpen();
  // Closing it returns to the home field.
  static void NotExistBackField();
};

}  // namespace net
