#include "features/goals/events/screen/event_system_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "pmaster/event.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace goals {

using app::Term;

void EventSystemView::FollowEvent(const IEventSystem& event, const EventModel& model) {
  const uint32_t picture = event.Master().resource_id();
  if (picture != 0) backgroundImage->SetAssetPath(std::to_string(picture));
  periodText->SetText(event.Master().display_flag() != 0 ? EventEndText(event) : "");

  const auto updates = model.ObserveUpdated().CombineLatest(isShowingResult.Observe());
  subscriptions << updates.Subscribe([this, close = event.CloseDateTime()](const auto& state) {
    const auto& [now, isBusy] = state;
    if (!isBusy) closeDescriptionButton->Object().SetActive(now > close);
  });
  RunOn(closeDescriptionButton->ObserveClick(), [] { return ui::Inform(Term("Dialog/EventFinished")); });
}

rx::Guard EventSystemView::ShowResult() {
  isShowingResult = true;
  return rx::Guard([view = engine::Weak(this)] {
    if (view) view->isShowingResult = false;
  });
}

std::string EventEndText(const IEventSystem& event) {
  const auto close = event.CloseDateTime();
  if (app::AppDateTime::IsIndefinite(close)) return Term("Event/NeverEnds");
  return Term("Event/EndsAt", close.ToString("yyyy.MM.dd HH:mm"));
}

}  // namespace goals
