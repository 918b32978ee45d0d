// What the screens of all event games share: the event's picture and dates, and what lies over them once it has ended.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/goals/events/rules/event_model.h"
#include "ui/images/asset_bundle_image.h"

namespace goals {

class EventSystemView : public engine::Component {
 protected:
  // Once, when the game is first shown.
  void FollowEvent(const IEventSystem& event, const EventModel& model);
  // While it lives, nothing says that the event has ended.
  rx::Guard ShowResult();

  engine::Ref<engine::Text> periodText{this, "periodText"};
  rx::ReactiveProperty<bool> isShowingResult;

 private:
  engine::Ref<ui::AssetBundleImage> backgroundImage{this, "backgroundImage"};
  engine::Ref<engine::Button> closeDescriptionButton{this, "closeDescriptionButton"};
};

// "Until 2025.06.20 12:00"
std::string EventEndText(const IEventSystem& event);

}  // namespace goals
