// Finds the players who could be invited, and invites them.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/party_menu/recruit/party_recruit_view.h"
#include "features/social/party_menu/rules/party_watch.h"

namespace social {

class PartyRecruit : public engine::TaskOwner {
 public:
  PartyRecruit(PartyWatch& watch, PartyRecruitView& view);
  // The lists of players, at the first look.
  void Load();

 private:
  engine::Task<> LoadFriends();
  engine::Task<> LoadGuildMembers();
  engine::Task<> LoadGroups();
  engine::Task<> LoadGroupMembers(uint32_t groupId);
  engine::Task<> Invite(PartyRecruitView::Invitation invitation);
  void SetCondition();

  party::PartyInstance& party;
  PartyRecruitView& view;
  bool isLoaded = false;
  rx::SerialDisposable condition;
};

}  // namespace social
