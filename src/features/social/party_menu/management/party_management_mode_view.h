// The menu for a player in a party or in auto matching, with pages for the party, invitations and matching.

#pragma once

#include "features/social/lobby/relief_point_dialog.h"
#include "features/social/party_menu/management/party_management_view.h"
#include "features/social/party_menu/matching/auto_matching_view.h"
#include "features/social/party_menu/recruit/party_recruit_view.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

enum class ManagementMode { Management, Recruit, AutoMatching };

// Returns true if the player goes to the lobby.
class PartyManagementModeView : public ui::ClosableDialogView<bool> {
 public:
  // `isAutoMatchingOnly` is for players without a party.
  void Setup(bool isAutoMatchingOnly);
  void SetActiveAutoMatching(bool isActive);  // parties of eight can't use auto matching
  // Shows the waiting time on the tab; 0 if no matching runs.
  void SetMatchingSince(int64_t oldestStartAt);
  rx::Observable<ManagementMode> ObserveModeChanged() const { return modes; }

  PartyManagementView& Management() const { return *managementTab; }
  PartyRecruitView& Recruit() const { return *recruitTab; }
  AutoMatchingView& AutoMatching() const { return *autoMatchingTab; }

 private:
  void Created() override;
  void Show(ManagementMode mode);
  ui::TabButtonView& TabOf(ManagementMode mode) const;

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<PartyManagementView> managementTab{this, "managementTab"};
  engine::Ref<PartyRecruitView> recruitTab{this, "recruitTab"};
  engine::Ref<AutoMatchingView> autoMatchingTab{this, "autoMatchingTab"};
  engine::Ref<ReliefPointButton> reliefPointButton{this, "reliefPointButton"};
  std::vector<ui::TabNodePtr> tabs;
  rx::Subject<ManagementMode> modes;
};

}  // namespace social
