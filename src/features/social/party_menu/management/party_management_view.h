// Shows the player's party, with the actions for its leader and its members.

#pragma once

#include "engine/values/date_time.h"
#include "features/social/party_menu/members/party_member_label.h"
#include "features/social/party_menu/members/party_switch.h"
#include "ui/controls/input_text_form.h"

namespace social {

class PartyManagementView : public engine::Component {
 public:
  void SetPartyName(const std::string& name) { partyNameForm->SetText(name); }
  void SetLeaderHope(bool isOn);
  void SetAutoApproval(bool isOn) { approvalButton->SetOn(isOn); }
  void SetVisibility(int visibility);
  void SetPlayerNumber(int current, int max);
  void SetRequiredPower(uint32_t power);
  void SetRequiredJobLevel(uint32_t level);
  void SetDropRate(float rate);
  void LockLeaderHope(float seconds);  // disables the button after a member has asked to lead
  // The leader comes first.
  void UpdateMembers(uint64_t localPlayerId, const std::vector<MemberSummary>& summaries);
  // During auto matching, the leader can't change anything either.
  void UpdatePrivileges(bool isLeader, bool isAutoMatching);

  rx::Observable<std::string> ObservePartyName() const { return partyNameForm->ObserveSubmitted(); }
  rx::Observable<bool> ObserveLeaderHope() const { return leaderHopeButton->ObserveWanted(); }
  rx::Observable<bool> ObserveAutoApproval() const { return approvalButton->ObserveWanted(); }
  rx::Observable<rx::Unit> ObserveVisibilitySetting() const { return visibilitySettingButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveApplyLeaderHope() const { return applyLeaderHopeButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveChangeLeaderOrLeave() const { return changeLeaderButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveBreak() const { return breakButton->ObserveClick(); }
  rx::Observable<uint64_t> ObserveKick() const { return kick; }
  rx::Observable<rx::Unit> ObserveSearch() const { return searchButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveGoLobby() const { return goLobbyButton->ObserveClick(); }

 private:
  void Created() override;
  void Update() override;

  engine::Ref<ui::InputTextForm> partyNameForm{this, "partyNameForm"};
  engine::Ref<PartySwitch> leaderHopeButton{this, "leaderHopeButton"}, approvalButton{this, "approvalButton"};
  engine::Ref<ui::TextButton> visibilitySettingButton{this, "visibilitySettingButton"};
  engine::Ref<engine::Text> playerNumber{this, "playerNumber"}, dropRateText{this, "dropRateText"};
  engine::Ref<engine::Text> requiredPower{this, "requiredPower"}, requiredJobLv{this, "requiredJobLv"};
  engine::RefList<PartyMemberLabel> members{this, "members", 8};
  engine::Ref<engine::Button> breakButton{this, "breakButton"}, applyLeaderHopeButton{this, "applyLeaderHopeButton"};
  engine::Ref<ui::TextButton> changeLeaderButton{this, "changeLeaderButton"};
  engine::Ref<engine::Button> searchButton{this, "searchButton"}, goLobbyButton{this, "goLobbyButton"};

  rx::Subject<uint64_t> kick;
  bool isLeaderWanted = false;
  engine::DateTime nextApplyLeaderHopeDate;
};

}  // namespace social
