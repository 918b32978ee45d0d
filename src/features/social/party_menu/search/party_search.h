// Searches parties for a stage, and applies to join them.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/party_menu/search/party_search_view.h"

namespace social {

namespace party {
class PartyInstance;
}

class PartySearch : public engine::TaskOwner {
 public:
  PartySearch(party::PartyInstance& party, PartySearchView& view, uint32_t stageId, bool isGuildMemberOnly);

 private:
  void Search() { searching = Load().Owned(); }  // a new search replaces the last one
  engine::Task<> Load();
  void SelectDungeon();
  engine::Task<> Apply(std::string roomId);
  engine::Task<> Cancel(std::string roomId);

  party::PartyInstance& party;
  PartySearchView& view;
  uint32_t stageId;
  bool isGuildMemberOnly;
  rx::SerialDisposable searching, selector;
};

}  // namespace social
