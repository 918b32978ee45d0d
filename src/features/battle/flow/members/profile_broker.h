// Requests the profiles of other players from the battle server.

#pragma once

#include <memory>

#include "engine/rx/observable.h"
#include "realtime/messages/profile.h"

namespace battle {

struct MultiplayProfileBroker {
  static bool RequestProfile(int16_t deckId);  // returns whether it was sent
  static rx::Observable<std::shared_ptr<const realtime::messages::Profile>> ObserveProfile();  // profiles of all decks
};

}  // namespace battle
