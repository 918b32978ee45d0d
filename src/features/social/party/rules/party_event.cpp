#include "features/social/party/rules/party_event.h"

namespace social::party {

LumoParty::RaiseEvent RaiseEventFactory::Create(LumoParty::ReceiverGroup::Enum group, PartyEvCode code) {
  LumoParty::RaiseEvent event;
  event.set_group(group);
  event.set_code(static_cast<int32_t>(code));
  return event;
}

PartyEvent::Signal PartyEvent::ObserveDisconnectedAsUnit() const {
  return ObserveDisconnected().Where([](bool disposed) { return !disposed; }).AsUnit();
}

PartyEvent::Signal PartyEvent::ObserveLeftRoomAny() const {
  return ObserveLeftRoom().Merge(ObservePlayerKicked()).Merge(ObserveDisbandRoom());
}

PartyEvent::Signal PartyEvent::ObserveJoinOrLeave() const {
  return ObserveJoinRoom().AsUnit().Merge(ObserveLeftRoomAny()).Merge(ObserveDisconnectedAsUnit());
}

PartyEvent::Signal PartyEvent::ObserveAutoMatching() const {
  return ObserveAutoMatchingStarted()
      .AsUnit()
      .Merge(ObserveAutoMatchingCanceled().AsUnit())
      .Merge(ObserveAutoMatchingAllCanceled())
      .Merge(ObserveAutoMatchingSucceeded().AsUnit());
}

}  // namespace social::party
