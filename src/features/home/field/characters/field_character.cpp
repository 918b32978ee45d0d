#include "features/home/field/characters/field_character.h"

#include "app/busy/shared_interactable_mask.h"
#include "audio/se_helper.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"

namespace home {

void FieldCharacter::SetFieldCharacterInfo(FieldCharacterInfo& plate) { characterInfo = plate; }

void FieldCharacter::OnTap(std::function<void()> action) {
  taps = ObserveTaps(Object().GetOrAdd<ui::TouchObserver>()).Subscribe([action = std::move(action)](auto) {
    if (app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None) action();
  });
}

void FieldCharacter::OpenProfileOnTap(uint64_t playerId) {
  OnTap([this, playerId] {
    audio::SeHelper::Ok();
    Run(social::PlayerProfileDialogLauncher::Launch(playerId));
  });
}

void FieldCharacter::Destroyed() {
  if (characterInfo) characterInfo->Object().Destroy();
}

}  // namespace home
