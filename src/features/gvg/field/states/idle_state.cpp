#include "features/gvg/field/states/idle_state.h"

#include "engine/scene/scene_object.h"

namespace gvg {

void IdleState::OnStateEnter() {
  disposable << userInput->OnHitRaycast().Subscribe([this](const auto& hits) { OnHitRaycast(hits); });
  joystick->SetLock(false);
}

void IdleState::OnHitRaycast(const UserInput::Hits& hits) const {
  if (hits.front().collider->Object().Name() == kFieldTapName) move->OnTap(hits.front().point);
}

}  // namespace gvg
