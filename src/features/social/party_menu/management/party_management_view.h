// The party that the player is in, and what its leader and its members can do there.

#pragma once

#include "engine/values/date_time.h"
#include "features/social/party_menu/members/party_member_label.h"
#include "ui/controls/input_text_form.h"

namespace social {

// A setting of the party: a tap asks for the other state, and the check shows what holds.
class PartySwitch : public engine::Button {
 public:
  void SetOn(bool isOn) { check->SetActive(isOn); }
  rx::Observable<bool> ObserveWanted() const {
    return ObserveClick().Select([this](auto) { return !check->IsActive(); });
  }

 private:
  engine::Ref<engine::SceneObject> check{this, "check"};
};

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
  void LockLeaderHope(float seconds);  // a member can't ask to lead again until then
  // The leader first.
  void UpdateMembers(uint64_t localPlayerId, const std::vector<MemberSummary>& summaries);
  // While matching runs, even the leader changes nothing.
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
