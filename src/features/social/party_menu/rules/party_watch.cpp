#include "features/social/party_menu/rules/party_watch.h"

#include "features/social/party/rules/party_instance.h"

namespace social {

PartyWatch::PartyWatch(party::PartyInstance& party) : party(party) {
  room.Reset();
  if (party.IsInRoom()) {
    room.leaderPlayerId = party.CurrentRoom()->LeaderPlayerId();
    room.UpdateProperty(party.CurrentRoom()->Property());
  }
  const auto& events = party.EventListener();
  subscriptions << events.ObserveRoomLeaderChanged().Subscribe([this](const auto& leader) {
    room.leaderPlayerId = leader->Id();
  }) << events.ObserveRoomPropertyChanged().Subscribe([this](const auto& property) { room.UpdateProperty(property); });
  // Matching also ends when the leader changes.
  subscriptions << events.ObserveAutoMatching()
                       .Merge(events.ObserveJoinOrLeave())
                       .Merge(events.ObserveRoomLeaderChanged().AsUnit())
                       .StartWith({})
                       .Subscribe([this](auto) { isAutoMatching = this->party.Matching().IsExists(); });
}

bool PartyWatch::CanMatch() const { return !party.IsInRoom() || party.IsLeader(); }

}  // namespace social
