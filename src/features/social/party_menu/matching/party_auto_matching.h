// Starts and ends auto matching.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/party_menu/rules/party_watch.h"

namespace social {

class AutoMatchingView;

class PartyAutoMatching : public engine::TaskOwner {
 public:
  PartyAutoMatching(PartyWatch& watch, AutoMatchingView& view);

 private:
  void ShowStages();
  void SelectDungeon();
  engine::Task<> Start(uint32_t stageId);
  engine::Task<> Cancel(uint32_t stageId);
  engine::Task<> CancelAll();

  PartyWatch& watch;
  party::PartyInstance& party;
  AutoMatchingView& view;
  rx::SerialDisposable selector;
};

}  // namespace social
