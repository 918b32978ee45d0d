#include "ui/layout_components.h"

#include "engine/scene/build.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_groups.h"
#include "ui/input_lock/interactable_masks.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

void RegisterLayoutComponents() {
  engine::RegisterComponents<engine::CanvasGroup, engine::ContentSizeFitter, engine::Image, engine::LayoutElement,
                             engine::RectMask, TweenInvokerForWindow>();
  engine::RegisterComponents<ButtonInteractableMask, ChatInputFieldInteractableMask, GraphicRaycasterInteractableMask,
                             SelectableInteractableMask>();
}

}  // namespace ui
