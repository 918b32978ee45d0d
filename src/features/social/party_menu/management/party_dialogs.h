// The dialogs of a party's leader: the party's visibility, and its next leader.

#pragma once

#include "features/social/party_menu/members/party_member_label.h"
#include "ui/controls/radio_button_group.h"
#include "ui/dialogs/open_closable.h"

namespace social {

std::string VisibilityName(int visibility);  // a LumoParty::RoomVisibility

class VisibilitySettingView : public ui::ClosableDialogView<std::optional<int>> {
 public:
  void Setup(int visibility);

 private:
  void Created() override;

  engine::Ref<ui::RadioButtonGroup> choices{this, "choices"};
  engine::Ref<engine::Button> okButton{this, "okButton"};
};

class LeaderChangeView : public ui::ClosableDialogView<std::optional<uint64_t>> {
 public:
  void Setup(const std::vector<MemberSummary>& candidates);  // the leader comes first

 private:
  void Created() override;

  engine::RefList<PartyMemberLabel> members{this, "members", 8};
};

}  // namespace social
