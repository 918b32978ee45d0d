// Plays a tutorial's scenario over a menu: only the message window shows, with the speaker's picture in it.

#pragma once

#include "engine/scene/component.h"

namespace story {

class ScenarioView;

class PopupAdventure : public engine::Component {
 public:
  PopupAdventure();
  ~PopupAdventure() override;

  ScenarioView& View() const;

 private:
  engine::Ref<ScenarioView> view{this, "view"};
};

}  // namespace story
