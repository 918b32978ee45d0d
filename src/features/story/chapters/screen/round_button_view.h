// The buttons that start the selected stage.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/story/chapters/rules/story_start.h"

namespace story {

class RoundButtonView : public engine::Component {
 public:
  void Show(const StoryStart& start, bool isCleared);
  rx::Observable<rx::Unit> ObserveStart() const { return startButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveIntrude() const { return intrudeButton->ObserveClick(); }

 private:
  engine::Ref<engine::Button> intrudeButton{this, "intrudeButton"}, startButton{this, "startButton"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> label{this, "label"}, inactiveInfoText{this, "inactiveInfoText"};
  engine::Ref<engine::SceneObject> newMark{this, "newMark"};
};

}  // namespace story
