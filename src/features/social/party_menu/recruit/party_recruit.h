// Loads the players who can be invited, and invites them.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/party_menu/recruit/party_recruit_view.h"
#include "features/social/party_menu/rules/party_watch.h"

namespace social {

class PartyRecruit : public engine::TaskOwner {
 public:
  PartyRecruit(PartyWatch& watch, PartyRecruitView& view);
  // Loads the lists that are still missing. Call it whenever the page is opened.
  void Load();

 private:
  engine::Task<> LoadFriends();
  engine::Task<> LoadGuildMembers();
  engine::Task<> LoadGroups();
  engine::Task<> LoadGroupMembers(uint32_t groupId);
  engine::Task<> Invite(PartyRecruitView::Invitation invitation);
  engine::Task<> PostChat(PartyRecruitView::Post post);
  void ShowMembers();
  void AllowPosts();
  void SetCondition();

  party::PartyInstance& party;
  PartyRecruitView& view;
  std::set<uint64_t> friendIds;
  bool hasFriends = false, hasGuildMembers = false, hasGroups = false;
  rx::SerialDisposable condition;
};

}  // namespace social
