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

// Tells a player that they are in no guild, and leads them home.
engine::Task<> TellAndGoHome();
// The same once their screen is done: one whose own button leaves the guild also leads on.
engine::Task<> LeadOut();

}  // namespace guild
