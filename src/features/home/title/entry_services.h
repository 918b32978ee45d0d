// What the title and the loading screen need of other features. Each of those sets its function at the start; what
// nobody sets does nothing.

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
