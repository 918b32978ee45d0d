// A labelled button with a marker, for choices that a dialog switches on and off.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace character {

class FilterButtonObject : public engine::Component {
 public:
  void SetLabel(const std::string& text) { label->SetText(text); }
  void SetActive(bool isOn) { marker->SetActive(isOn); }
  rx::Observable<rx::Unit> OnClickAsObservable() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> marker{this, "marker"};
  engine::Ref<engine::Text> label{this, "label"};
};

}  // namespace character
