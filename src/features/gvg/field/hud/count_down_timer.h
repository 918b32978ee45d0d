// Counts down to the start of the war. The last seconds show in the middle of the screen.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"

namespace gvg {

class CountDownTimer : public engine::Component {
 public:
  void Initialize();
  void SetLabel(std::string text) { countDownLabelText->SetText(std::move(text)); }

 private:
  void Update() override;
  // Shows the text with a growing animation and a sound.
  void ShowBanner(const std::string& text, int cue);

  engine::Ref<engine::SceneObject> waiting{this, "waiting"};
  engine::Ref<engine::Text> countDownLabelText{this, "countDownLabelText"}, timerTxt{this, "timerTxt"};
  engine::Ref<engine::Text> gvgStart{this, "gvgStart"};
  int shownSeconds = -1;
  double bannerShownAt = -1;
};

}  // namespace gvg
