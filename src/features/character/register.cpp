#include "features/character/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/character/achievement_equipment/screen/achievement_equipment_root_behaviour.h"
#include "features/character/animas/screen/anima_scene_root.h"
#include "features/character/decks/edit/character_deck_root_behaviour.h"
#include "features/character/decks/portal/character_portal_root_behaviour.h"
#include "features/character/details/catalogue/character_detail_information_root_behaviour.h"
#include "features/character/details/full_view_equipment_dialog.h"
#include "features/character/details/list/character_detail_root_behaviour.h"
#include "features/character/growth/awakening/character_awakening_root_behaviour.h"
#include "features/character/growth/creation/character_create_root_behaviour.h"
#include "features/character/growth/elixir/character_elixir_root_behaviour.h"
#include "features/character/jobs/screen/character_job_root_behaviour.h"
#include "features/character/stats/rules/observable_parameter.h"
#include "features/common/feature_dialogs.h"
#include "net/auth/player_login.h"

namespace character {

void Register() {
  net::LoginServices::Instance().observePower = ObservePlayerPower;
  common::FeatureDialogs::Instance().tryOnEquipment = FullViewEquipmentDialog::CreateThreeDCharacter;

  engine::Scenes::Register("achievement_equipment", [] { engine::Build<AchievementEquipmentRootBehaviour>(); });
  engine::Scenes::Register("anima", [] { engine::Build<AnimaSceneRoot>(); });
  engine::Scenes::Register("character_create", [] { engine::Build<CharacterCreateRootBehaviour>(); });
  engine::Scenes::Register("character_deck", [] { engine::Build<CharacterDeckRootBehaviour>(); });
  engine::Scenes::Register("character_elixir", [] { engine::Build<CharacterElixirRootBehaviour>(); });
  engine::Scenes::Register("character_awakening", [] { engine::Build<CharacterAwakeningRootBehaviour>(); });
  engine::Scenes::Register("character_job", [] { engine::Build<CharacterJobRootBehaviour>(); });
  engine::Scenes::Register("character_portal", [] { engine::Build<CharacterPortalRootBehaviour>(); });
  engine::Scenes::Register("character_detail", [] { engine::Build<CharacterDetailRootBehaviour>(); });
  engine::Scenes::Register("character_detail_information",
                           [] { engine::Build<CharacterDetailInformationRootBehaviour>(); });
}

}  // namespace character
