// Shows news of the party on any screen, and asks the player about applicants, invitations and the leadership.

#pragma once

#include <map>
#include <memory>

#include "engine/task/task_owner.h"
#include "features/social/party/rules/party_event.h"
#include "realtime/grpc/notify.h"

namespace scene {
struct FieldLobbyArgs;
}

namespace social::party {

class PartyInstance;

class PartyNotification : engine::TaskOwner {
 public:
  PartyNotification(PartyInstance& party, const rx::Observable<realtime::Notify::Event>& notifyEvents);

 private:
  void ListenToMembers(const PartyEvent& events);
  void ListenToMatching(const PartyEvent& events);
  void AnnounceToMember(std::string text) const;  // not shown any more once the player has left the party

  void OnRoomEvent(const RaiseEventResult& event);
  void OnLeaderHope(uint64_t applicantId);
  void OnLeaderHopeRefused(const std::string& notice);
  void OnApplied(const PartyPlayer& applicant);
  void OnAccepted();
  void OnMatched(const LumoParty::AutoMatchingSuccess& success);
  engine::Task<> OnNotifyEvent(realtime::Notify::Event event);
  engine::Task<> OnInvited(realtime::Notify::Event event);

  bool CanAccept() const;
  engine::Task<> Accept(uint64_t applicantId);
  engine::Task<> JoinInvited(std::string roomId);
  engine::Task<> CountDownToLobby(std::string term, uint32_t stageId, std::shared_ptr<scene::FieldLobbyArgs> args);
  void JumpLobby(std::shared_ptr<scene::FieldLobbyArgs> args = {}) const;
  bool IsBusy() const;
  bool IsCommitted() const;

  // Wraps an action or a condition of a notice, which may outlive this object.
  template <class Action>
  auto WhileAlive(Action action) const {
    return [alive = std::weak_ptr(lifetime), action = std::move(action)] {
      return alive.expired() ? decltype(action())() : action();
    };
  }

  PartyInstance& party;
  std::map<std::string, std::string> invitedTo;  // by inviter: the latest party, as the question may be about an older
  engine::Task<> countdown;                      // to the lobby
  const std::shared_ptr<bool> lifetime = std::make_shared<bool>();
};

}  // namespace social::party
