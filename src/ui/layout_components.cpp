#include "ui/layout_components.h"

#include "engine/effects/particle_system.h"
#include "engine/scene/build.h"
#include "scene/window/safe_area.h"
#include "ui/controls/text_button.h"
#include "ui/controls/toggle_row.h"
#include "ui/effects/appear_animation.h"
#include "ui/effects/blur_controller.h"
#include "ui/effects/gradient_image.h"
#include "ui/effects/image_flip.h"
#include "ui/effects/material_effects.h"
#include "ui/effects/modify_parts_size_in_sliced_image.h"
#include "ui/effects/planar_uv.h"
#include "ui/effects/pretty_outline.h"
#include "ui/effects/random_rotation.h"
#include "ui/effects/slice_flip.h"
#include "ui/effects/sliced_image_filling.h"
#include "ui/followers/content_size_follow.h"
#include "ui/followers/interactable_followers.h"
#include "ui/followers/parent_change_transmission.h"
#include "ui/followers/scale_to_fit.h"
#include "ui/input_lock/interactable_masks.h"
#include "ui/messages/disabled_reason.h"
#include "ui/sounds/control_sounds.h"
#include "ui/sounds/play_cue.h"
#include "ui/sounds/sound_element_controller.h"
#include "ui/styles/font_size_switcher.h"
#include "ui/styles/ui_style.h"
#include "ui/texts/copy_input_field_value_to_text.h"
#include "ui/texts/input_field_filters.h"
#include "ui/texts/input_field_validator.h"
#include "ui/texts/localized_line_spacing.h"
#include "ui/touch/graphic_dragger.h"
#include "ui/tutorial_targets/tutorial_targets.h"
#include "ui/tweens/tween_animation_by_preset.h"
#include "ui/tweens/tween_invoker_for_tab_label.h"
#include "ui/tweens/tween_invoker_for_ui_behaviour.h"
#include "ui/tweens/tween_invoker_for_window.h"
#include "ui/visibility/active_to_visibility.h"
#include "ui/visibility/simple_graphic.h"

namespace ui {

void RegisterLayoutComponents() {
  engine::RegisterComponents<TextButton, TweenAnimation, TweenAnimationByPreset, TweenInvokerForTabLabel,
                             TweenInvokerForUIBehaviour, TweenInvokerForWindow>();
  engine::RegisterComponents<ButtonInteractableMask, ChatInputFieldInteractableMask, GraphicRaycasterInteractableMask,
                             SelectableInteractableMask>();
  engine::RegisterComponents<InteractableToAlpha, InteractableToChangeColor, InteractableToChangeMaterial,
                             InteractableToVisibility, DisabledReason, PrettyOutline>();
  engine::RegisterComponents<ActiveToVisibility, SimpleGraphic>();
  engine::RegisterComponents<CopyInputFieldValueToText, RemoveRichTextTagFromInputField,
                             RemoveWhitespaceFromInputField>();
  engine::RegisterComponents<AppearAnimation, MobilePostProcessingController, engine::ParticleSystem>();
  engine::RegisterComponents<SeForControl, SeForPointerClick, SoundElementController, PlaySECueName,
                             PlayVoiceCueName>();
  engine::RegisterComponents<FontSizeSwitcher, ImageFlipBoth, ImageFlipHorizontal, ImageFlipVertical,
                             ModifyPartsSizeInSlicedImage, SlicedImageFilling, UIStyleApplier>();
  engine::RegisterComponents<UIGradientImage, UISliceFlip, UIUV2Create, UIMaterialAnime, GraphicGrayScale,
                             RandomRotationTransform>();
  engine::RegisterComponents<ContentSizeFollow, UIParentChangeTransmission, GraphicCast, InputFieldValidator, ToggleRow,
                             LocalizedLineSpacing, ScaleToFit>();
  engine::RegisterComponents<scene::SafeAreaBounds, scene::SafeAreaOffset, scene::SafeAreaPadding,
                             scene::SafeAreaScaler>();
  engine::RegisterComponents<TutorialClickTarget, TutorialGuideButton, TutorialGuideTarget, TutorialPointTarget>();
}

}  // namespace ui
