// The base class for the screens of event games. It shows the event's picture and dates, and a notice after its end.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/goals/events/rules/event_model.h"
#include "ui/images/asset_bundle_image.h"

namespace goals {

class EventSystemView : public engine::Component {
 protected:
  // Call it once, when the game is first shown.
  void FollowEvent(const IEventSystem& event, const EventModel& model);
  // Hides the notice about the event's end until the guard is released.
  rx::Guard ShowResult();

  engine::Ref<engine::Text> periodText{this, "periodText"};
  rx::ReactiveProperty<bool> isShowingResult;

 private:
  engine::Ref<ui::AssetBundleImage> backgroundImage{this, "backgroundImage"};
  engine::Ref<engine::Button> closeDescriptionButton{this, "closeDescriptionButton"};
};

// Returns a text such as "Until 2025.06.20 12:00".
std::string EventEndText(const IEventSystem& event);

}  // namespace goals
