// A checkbox that changes only through its owner: a tap emits the wanted state.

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
