// Follows the player into a guild and out of it, whoever has decided so: the castle's share of their combat power, and
// the screen that they look at. Lives from the login to the next soft reset.

#pragma once

#include "app/singleton.h"
#include "engine/rx/disposable.h"
#include "engine/task/task_owner.h"

namespace guild {

class Membership : public app::Singleton<Membership>, public engine::TaskOwner {
 public:
  Membership();

 private:
  void Follow(uint64_t guildId);

  rx::SerialDisposable leading;
};

// For a player without a guild who looks at one of its screens. Those who left by the screen's own buttons are led on
// by the screen.
engine::Task<> LeadOut();
engine::Task<> TellAndGoHome();  // at once

}  // namespace guild
