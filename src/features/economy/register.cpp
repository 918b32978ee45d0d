#include "features/economy/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/common/feature_dialogs.h"
#include "features/economy/gacha/result/gacha_result_root_behaviour.h"
#include "features/economy/gacha/top/gacha_top_root_behaviour.h"
#include "features/economy/passes/portal/advertising_portal_dialog_view.h"
#include "features/economy/passes/season/season_pass_root_behaviour.h"
#include "features/economy/passes/vip/vip_root_behaviour.h"
#include "features/economy/presents/box/present_box_scene_component.h"
#include "features/economy/shop/purchase/shop_confirm_payment_orb_consumption_view.h"
#include "features/economy/shop/screen/guild_shop_behaviour.h"
#include "features/economy/shop/screen/shop_root_behaviour.h"
#include "scene/surroundings.h"

namespace economy {

void Register() {
  engine::Scenes::Register("gacha_top", [] { engine::Build<GachaTopRootBehaviour>(); });
  engine::Scenes::Register("gacha_result", [] { engine::Build<GachaResultRootBehaviour>(); });
  engine::Scenes::Register("present_box", [] { engine::Build<PresentBoxSceneComponent>(); });
  engine::Scenes::Register("vip", [] { engine::Build<VipRootBehaviour>(); });
  engine::Scenes::Register("season_pass", [] { engine::Build<SeasonPassRootBehaviour>(); });
  engine::Scenes::Register("shop", [] { engine::Build<ShopRootBehaviour>(); });
  engine::Scenes::Register("guild_shop", [] { engine::Build<GuildShopBehaviour>(); });
  scene::Surroundings::Instance().askForBlueOrbs = ConfirmOrbConsumption;
  common::FeatureDialogs::Instance().openAdvertisingPortal = AdvertisingPortalDialogView::Open;
}

}  // namespace economy
