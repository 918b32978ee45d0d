// The state of the party that all pages of the party menu share.

#pragma once

#include "features/social/party/rules/reactive_properties.h"

namespace social {

namespace party {
class PartyInstance;
}

struct PartyWatch {
  explicit PartyWatch(party::PartyInstance& party);

  // True without a room, and for a leader.
  bool CanMatch() const;

  party::PartyInstance& party;
  party::ReactiveRoomProperty room;
  rx::ReactiveProperty<bool> isAutoMatching;

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace social
