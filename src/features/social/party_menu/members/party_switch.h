// A checkbox that changes only when its owner says so: a tap asks for the other state.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace social {

class PartySwitch : public engine::Button {
 public:
  void SetOn(bool isOn) { check->SetActive(isOn); }
  rx::Observable<bool> ObserveWanted() const {
    return ObserveClick().Select([this](auto) { return !check->IsActive(); });
  }

 private:
  engine::Ref<engine::SceneObject> check{this, "check"};
};

}  // namespace social
