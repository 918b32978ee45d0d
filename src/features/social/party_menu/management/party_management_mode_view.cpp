#include "features/social/party_menu/management/party_management_mode_view.h"

#include "app/text/localized_format_string.h"
#include "features/social/party/rules/auto_matching.h"
#include "ui/tabs/tab_button_view.h"

namespace social {

using app::Term;

void PartyManagementModeView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); })
                << managementTab->ObserveGoLobby().Subscribe([this](auto) { SendResult(true); });
  const std::pair<ManagementMode, const char*> pages[] = {{ManagementMode::Management, "Party/Party"},
                                                          {ManagementMode::Recruit, "Party/MembersWanted"},
                                                          {ManagementMode::AutoMatching, "Party/AutomaticMatching"}};
  for (const auto& [mode, term] : pages) {
    tabs.push_back(std::make_shared<ui::TabButtonGroupNode>(Term(term)));
    subscriptions << tabs.back()->onSelect.Subscribe([this, mode = mode](auto) { Show(mode); });
  }
  tabGroup->Setup(tabs);
}

void PartyManagementModeView::Setup(bool isAutoMatchingOnly) {
  for (const auto mode : {ManagementMode::Management, ManagementMode::Recruit})
    TabOf(mode).SetInteractable(!isAutoMatchingOnly);
  tabGroup->SelectNode(
      static_cast<size_t>(isAutoMatchingOnly ? ManagementMode::AutoMatching : ManagementMode::Management));
}

void PartyManagementModeView::SetActiveAutoMatching(bool isActive) {
  TabOf(ManagementMode::AutoMatching).Object().SetActive(isActive);
}

void PartyManagementModeView::SetMatchingSince(int64_t oldestStartAt) {
  const auto seconds = static_cast<int>(party::AutoMatching::ElapsedTime(oldestStartAt).TotalSeconds());
  tabs.back()->tabName = oldestStartAt == 0 ? Term("Party/AutomaticMatching") : Term("Party/MatchingFor", seconds);
}

void PartyManagementModeView::Show(ManagementMode mode) {
  managementTab->Object().SetActive(mode == ManagementMode::Management);
  recruitTab->Object().SetActive(mode == ManagementMode::Recruit);
  autoMatchingTab->Object().SetActive(mode == ManagementMode::AutoMatching);
  modes.OnNext(mode);
}

ui::TabButtonView& PartyManagementModeView::TabOf(ManagementMode mode) const {
  return *tabGroup->FindView(tabs[static_cast<size_t>(mode)]);
}

}  // namespace social
