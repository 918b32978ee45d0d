// Reacts when the player joins or leaves a guild, also by decision of others: updates the castle's share of the combat
// power, and leads the player to the right screen. Lives from the login to the next soft reset.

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

// Shows the message that the player isn't in a guild, and leads them home.
engine::Task<> TellAndGoHome();
// The same, after the present screen has finished. If its own button has left the guild, the screen leads on itself.
engine::Task<> LeadOut();

}  // namespace guild
