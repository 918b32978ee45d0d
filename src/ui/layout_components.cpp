#include "ui/layout_components.h"

#include "engine/scene/build.h"
#include "ui/controls/text_button.h"
#include "ui/effects/pretty_outline.h"
#include "ui/followers/interactable_followers.h"
#include "ui/input_lock/interactable_masks.h"
#include "ui/sounds/control_sounds.h"
#include "ui/sounds/sound_element_controller.h"
#include "ui/texts/copy_input_field_value_to_text.h"
#include "ui/texts/input_field_filters.h"
#include "ui/tutorial_targets/tutorial_targets.h"
#include "ui/tweens/tween_animation_by_preset.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

void RegisterLayoutComponents() {
  engine::RegisterComponents<TextButton, TweenAnimationByPreset, TweenInvokerForWindow>();
  engine::RegisterComponents<ButtonInteractableMask, ChatInputFieldInteractableMask, GraphicRaycasterInteractableMask,
                             SelectableInteractableMask>();
  engine::RegisterComponents<InteractableToAlpha, InteractableToChangeColor, InteractableToChangeMaterial,
                             InteractableToVisibility, PrettyOutline>();
  engine::RegisterComponents<CopyInputFieldValueToText, RemoveRichTextTagFromInputField,
                             RemoveWhitespaceFromInputField>();
  engine::RegisterComponents<SeForControl, SeForPointerClick, SoundElementController>();
  engine::RegisterComponents<TutorialClickTarget, TutorialGuideButton, TutorialGuideTarget, TutorialPointTarget>();
}

}  // namespace ui
