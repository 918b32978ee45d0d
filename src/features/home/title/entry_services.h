// What the way from the title into the game needs of rooms above this one. Whoever owns such a room fills its part in;
// what is left out does nothing.

#pragma once

#include <functional>
#include <string>

#include "engine/task/task.h"

namespace home {

struct EntryServices {
  using Wait = std::function<engine::Task<>()>;
  static engine::Task<> NoWait() { return engine::Finished(); }

  Wait loadCommonScenario = NoWait;  // what all stories share

  // The connection to the party service, which the login has opened.
  Wait repairParty = NoWait;

  static EntryServices& Current();
};

}  // namespace home
