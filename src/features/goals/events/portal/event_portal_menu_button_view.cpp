#include "features/goals/events/portal/event_portal_menu_button_view.h"

#include "app/clock/app_date_time.h"
#include "engine/scene/scene_object.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"

namespace goals {

using app::AppDateTime;

void EventPortalMenuButtonView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (!common::ContentTransition::TellIfLocked(content)) tapped.OnNext({});
  });
}

void EventPortalMenuButtonView::Setup(const std::string& open, const std::string& close) {
  const auto begin = AppDateTime::TryParseDateTime(open), end = AppDateTime::TryParseDateTime(close);
  if (begin && end) range = {*begin, *end};
}

void EventPortalMenuButtonView::UpdateButton(engine::DateTime now) {
  const bool isLocked = common::ContentLock::IsLock(content);
  rootLock->SetActive(isLocked);
  button->SetInteractable(isLocked || (range && AppDateTime::IsInRange(now, range->open, range->close)));
}

}  // namespace goals
