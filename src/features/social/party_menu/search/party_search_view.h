// Lists the parties that the player can join.

#pragma once

#include "engine/ui/toggle.h"
#include "features/social/party_menu/members/party_member_label.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

struct PartySearchResult {
  std::string id, name;
  uint32_t stageId = 0;  // 0 is any stage
  int maxPlayers = 4;
  bool needsApproval = false, isApplying = false, isFirstClearBonus = false;
  std::vector<MemberSummary> members;  // the leader comes first
};

// A party in the list.
class PartyGroup : public engine::Component {
 public:
  void SetResult(const PartySearchResult& result);

  // Emits the room's id when the player wants to join or apply.
  rx::Observable<std::string> ObserveJoin() const;
  rx::Observable<std::string> ObserveCancel() const;

 private:
  engine::Ref<engine::Text> partyName{this, "partyName"}, dungeon{this, "dungeon"};
  engine::RefList<PartyMemberLabel> memberLabels{this, "memberLabels", 8};
  engine::Ref<engine::SceneObject> firstClearBonus{this, "firstClearBonus"};
  engine::Ref<engine::Text> firstClearPoints{this, "firstClearPoints"};
  engine::Ref<ui::TextButton> joinButton{this, "joinButton"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
  std::string id;
};

class PartySearchView : public ui::InformationDialogView {
 public:
  void SetStage(uint32_t stageId);
  void SetGuildMemberOnly(bool isOn, bool isInGuild);
  void SetResults(std::vector<PartySearchResult> results);
  void SetApplying(const std::string& roomId, bool isApplying);

  rx::Observable<rx::Unit> ObserveSearch() const { return searchButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveReload() const { return reloadButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCreate() const { return createButton->ObserveClick(); }
  rx::Observable<bool> ObserveGuildMemberOnly() const { return guildToggle->ObserveOn(); }
  rx::Observable<std::string> ObserveJoin() const { return join; }
  rx::Observable<std::string> ObserveCancel() const { return cancel; }

 private:
  void ShowResults(bool areNew);

  engine::Ref<ui::TextButton> searchButton{this, "searchButton"};
  engine::Ref<engine::Button> reloadButton{this, "reloadButton"}, createButton{this, "createButton"};
  engine::Ref<engine::Toggle> guildToggle{this, "guildToggle"};
  engine::Ref<ui::VerticalScrollView> resultView{this, "resultView"};
  engine::Setting<float> oneLineCellHeight{this, "oneLineCellHeight", 180.f};
  engine::Setting<float> twoLineCellHeight{this, "twoLineCellHeight", 320.f};

  std::vector<PartySearchResult> searchResults;
  std::optional<ui::ScrollListController<PartyGroup, PartySearchResult>> controller;
  rx::Subject<std::string> join, cancel;
  rx::CompositeDisposable rows;
};

}  // namespace social
