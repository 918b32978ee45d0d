#include "features/home/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/common/feature_dialogs.h"
#include "features/home/housing/roriz_other_root_behaviour.h"
#include "features/home/hub/buttons/dungeon_gods_scene_jump_button.h"
#include "features/home/hub/buttons/field_balloon_views.h"
#include "features/home/hub/buttons/field_buttons.h"
#include "features/home/hub/buttons/field_shop_pack_event_button_group_view.h"
#include "features/home/hub/field_root_behaviour.h"
#include "features/home/hub/login_bonus/login_bonus_preview_dialog_view.h"
#include "features/home/loading/loading_root_behaviour.h"
#include "features/home/loading/tips_root_behaviour.h"
#include "features/home/settings/account_transfer.h"
#include "features/home/settings/account_views.h"
#include "features/home/settings/campaign_code.h"
#include "features/home/settings/configuration_items.h"
#include "features/home/settings/delete_player_view.h"
#include "features/home/settings/graphics_quality_selector.h"
#include "features/home/settings/settings_root_behaviour.h"
#include "features/home/settings/sound_volumes_behaviour.h"
#include "features/home/surveys/survey_dialog.h"
#include "features/home/title/shortcut.h"
#include "features/home/title/title_root_behaviour.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "ui/movie_root_behaviour.h"

namespace home {

void Register() {
  engine::RegisterComponents<AccountUUIDView, CampaignCodeForm, ConfigurationItemByRadioButton,
                             ConfigurationItemBySlider, ConfigurationItemByToggle, DataInheritInputPasswordFrom,
                             GraphicsQualitySelector, OrbDetailsView, SoundVolumesBehaviour, DeletePlayerView>();
  engine::RegisterComponents<DungeonGodsSceneJumpButton, FieldButtonBeginnerGuideView, FieldEventButtonView,
                             FieldGachaButtonBallonView, FieldQuestEventBadge, FieldShopButtonBallonView,
                             FieldShopPackEventButtonGroupView>();

  scene::Surroundings::Instance().openSurvey = SurveyDialog::Show;
  common::FeatureDialogs::Instance().openLoginBonuses = LoginBonusPreviewDialogView::Open;
  scene::Data::SetClass<Shortcut>("shortcut");
  engine::Scenes::Register("title", [] { engine::Build<TitleRootBehaviour>(); });
  engine::Scenes::Register("loading", [] { engine::Build<LoadingRootBehaviour>(); });
  engine::Scenes::Register("field_normal", [] { engine::Build<FieldRootBehaviour>(); });
  engine::Scenes::Register("movie", [] { engine::Build<ui::MovieRootBehaviour>(); });
  engine::Scenes::Register("roriz_other", [] { engine::Build<RorizOtherRootBehaviour>(); });
  engine::Scenes::Register("tips", [] { engine::Build<TipsRootBehaviour>(); });
  engine::Scenes::Register("settings", [] { engine::Build<SettingsRootBehaviour>(); });
}

}  // namespace home
