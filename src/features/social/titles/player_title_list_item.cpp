/*
 * Fills a title's row and turns clicks on its four buttons into commands. Created connects the
 * buttons; SetPlayerTitle binds the row to a title and follows its state, and ShowState decides
 * from that state which parts are visible.
 */
#include "features/social/titles/player_title_list_item.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/common/unlocks/rules/content_lock.h"

namespace social {

void PlayerTitleListItem::Created() {
  const std::pair<engine::Button*, PlayerTitleCommand::Kind> buttons[] = {
      {&*buttonToGoToRelatedContent, PlayerTitleCommand::GoToRelatedContent},
      {&*buttonToGet, PlayerTitleCommand::Get},
      {&*buttonToActivate, PlayerTitleCommand::Activate},
      {&*buttonToDeactivate, PlayerTitleCommand::Deactivate}};
  for (const auto& [button, kind] : buttons) {
    subscriptions << button->ObserveClick().Subscribe([this, kind](auto) {
      // The title is read at the click, so a reused row sends the title it shows now. Without a
      // handler or a title the click does nothing.
      if (onCommand && title) onCommand({kind, title});
    });
  }
}

void PlayerTitleListItem::SetPlayerTitle(const PlayerTitle& value) {
  title = &value.Definition();
  definitionView->SetPlayerTitle(*title);
  // Only ranking titles have a start date.
  const auto& start = title->assignment->workingPeriod.StartingPoint();
  closedText->SetText(
      start ? app::Term("PlayerTitle/TitleLockCoverLabel", start->Year(), start->Month(), start->Day(), start->Hour())
                  .ToString()
            : std::string());
  // Assigning here ends the subscription to the previous title, whose changes would otherwise
  // still alter a reused row.
  states = value.ObserveState().Subscribe([this](const PlayerTitleState& state) { ShowState(state); });
}

void PlayerTitleListItem::ShowState(const PlayerTitleState& state) {
  const bool isOpen = state.CanGet() || state.IsGot();
  const std::string& related = title->relatedContent;
  // The link is for titles still to be earned: it needs a target, and one whose content isn't
  // locked.
  buttonToGoToRelatedContent->Object().SetActive(!isOpen && !related.empty() &&
                                                 !common::ContentLock::IsLinkLocked(related));
  buttonToGet->Object().SetActive(state.CanGet());
  buttonToActivate->Object().SetActive(state.IsGot() && !state.isActive);
  buttonToDeactivate->Object().SetActive(state.IsGot() && state.isActive);
  frameOnActive->SetActive(state.isActive);
  noticeOnClosed->SetActive(!state.IsWorking() && !state.IsGot());
  thinner->SetThin(!state.IsGot());
}

}  // namespace social
