#include "ui/tweens/tween_invoker_for_ui_behaviour.h"

#include "engine/ui/graphic.h"
#include "ui/adapters/ui_behaviour_adapter.h"

namespace ui {

void TweenInvokerForUIBehaviour::Created() {
  engine::Component* const graphic = actor ? &actor->TargetGraphic() : nullptr;
  const ITweenPtr up = BuildTweenDelayed(animationForPointerUp, graphic);
  const ITweenPtr down = BuildTweenDelayed(animationForPointerDown, graphic);
  const auto play = [up, down](const ITweenPtr& next) {
    return [up, down, next](auto) {
      up->Rewind();
      down->Rewind();
      next->Play().Forget();
    };
  };
  const UIBehaviourAdapter pointer(actor.Get());
  subscriptions << pointer.ObservePointerUp().Subscribe(play(up)) << pointer.ObservePointerDown().Subscribe(play(down));
  SetAwake();
}

}  // namespace ui
