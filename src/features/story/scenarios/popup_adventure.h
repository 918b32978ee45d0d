// Plays a scenario over a menu, for tutorials: only the message window is seen, with the speaker's picture in it.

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
