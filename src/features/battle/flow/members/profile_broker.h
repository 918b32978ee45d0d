// Asks the battle server what another player wears.

#pragma once

#include <memory>

#include "engine/rx/observable.h"
#include "realtime/messages/profile.h"

namespace battle {

struct MultiplayProfileBroker {
  static bool RequestProfile(int16_t deckId);                                                  // whether it was sent
  static rx::Observable<std::shared_ptr<const realtime::messages::Profile>> ObserveProfile();  // of all decks
};

}  // namespace battle
