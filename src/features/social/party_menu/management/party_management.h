// Connects the party with its page in the menu.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/party/rules/party_event.h"
#include "features/social/party_menu/rules/party_members.h"
#include "features/social/party_menu/rules/party_watch.h"

namespace social {

class PartyManagementView;

class PartyManagement : public engine::TaskOwner {
 public:
  // `search` opens the party search over the menu.
  PartyManagement(PartyWatch& watch, PartyManagementView& view, std::function<rx::Disposable()> search);

 private:
  void Follow(const party::PartyEvent& events);
  engine::Task<> LoadMembers(bool isForced);
  void ShowMembers();
  void ShowPrivileges();

  // The player's actions. They are for the leader unless a comment says otherwise.
  engine::Task<> ChangePartyName(std::string name);
  engine::Task<> ChangeSetting(std::function<void(party::PartyRoom&)> change);
  engine::Task<> ChangeVisibility();
  engine::Task<> ChangeLeader();
  engine::Task<> Kick(uint64_t playerId);
  engine::Task<> Disband();
  engine::Task<> ApplyLeaderHope();  // for members
  engine::Task<> Leave();            // for members

  // Shows one dialog at a time. Leader dialogs close when the leader changes, and dialogs about a member when that
  // member leaves.
  void Start(rx::Disposable next);
  void StartForLeader(engine::Task<> next, uint64_t playerId = 0);

  PartyWatch& watch;
  party::PartyInstance& party;
  PartyManagementView& view;
  std::vector<MemberSummary> members;
  rx::SerialDisposable loading, dialogue;
  bool isDialogueForLeader = false;
  uint64_t dialoguePlayerId = 0;
};

}  // namespace social
