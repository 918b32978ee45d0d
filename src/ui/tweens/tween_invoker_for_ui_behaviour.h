// The animations of a control when it is pressed and released. They only play while the control can be used.

#pragma once

#include "engine/ui/selectable.h"
#include "ui/tweens/tween_invoker_base.h"

namespace ui {

class TweenInvokerForUIBehaviour : public TweenInvokerBase {
 public:
  engine::Ref<engine::Selectable> actor{this, "actor", engine::OnSelf, engine::Optional};
  // Without a target, these change the graphic that shows the control's state.
  engine::Setting<SerializableTweenBuilder> animationForPointerUp{this, "animationForPointerUp"};
  engine::Setting<SerializableTweenBuilder> animationForPointerDown{this, "animationForPointerDown"};

 protected:
  void Created() override;
};

}  // namespace ui
