#include "features/home/housing/roriz_scene.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "features/home/housing/room/roriz_model.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "features/home/housing/rules/usable_favorite_charas.h"
#include "features/home/housing/thanks_dialogs.h"
#include "master/master_util.h"
#include "net/api/battle_api.h"
#include "proto/field.pb.h"
#include "puser/player.pb.h"

namespace home {

engine::Task<> RorizScene::StartSceneAsync(Response response, bool isTutorial) {
  constexpr uint32_t kVisitStep = 6;  // from this step on, the tutorial uses the player's real room
  isTutorial &=
      app::GetFunctionalTutorialStep(app::StoredContext::Instance(), proto::FunctionalTutorialID::Roriz) < kVisitStep;
  rorizView->Setup(*rorizRoom, isTutorial);
  co_await CreateRoom(response, isTutorial);
  // The player may set a new light, and the likes of other players relight the old one.
  subscriptions << app::StoredContext::Instance().ObserveStoredData<proto::StoredRorizAp>().Subscribe(
      [this](const auto&) {
        if (ApStateOf(app::StoredContext::Instance()) == ApState::Burning) rorizRoom->SetLightDefault(true);
      });
  if (!isTutorial) RorizLocalPush::ReSend();
}

engine::Task<> RorizScene::CreateRoom(Response response, bool isTutorial) {
  const auto& stored = app::StoredContext::Instance();
  rorizView->SetResponse(*response);
  RorizRoomContents contents{.furniture = StoredFurnitureSetting(stored),
                             .summonItems = StoredItemAreas(stored),
                             .favoriteEquipmentIds = FavoriteEquipmentIds(stored),
                             .ownerId = stored.Get<puser::Player>()->id(),
                             .isOwn = true,
                             .receiveThanks = ReceiveThanksReward,
                             .isTutorial = isTutorial};
  if (isTutorial)
    contents.favoriteEquipmentIds = {master::MasterUtil::GetConstantValue<uint32_t>("tutorial_roriz_equipment_id")};
  else
    contents.newVisitorIds.assign(response->roriz_new_lineup_ids().begin(), response->roriz_new_lineup_ids().end());
  co_await rorizRoom->LoadAsync(std::move(contents));
  if (ApStateOf(stored) == ApState::UsedUp) rorizRoom->SetLightDark();
}

engine::Task<> RorizScene::AppearSummonItemChara() {
  if (rorizRoom->GetDirectingSummonItemList().empty()) co_return;
  rorizView->SetShowRorizUI(false);
  rorizRoom->SetLightDefault(false);
  const rx::Guard restore([self = engine::Weak(*this)] {
    if (!self) return;
    self->rorizView->SetShowRorizUI(true);
    if (ApStateOf(app::StoredContext::Instance()) == ApState::UsedUp) self->rorizRoom->SetLightDark();
  });
  co_await rorizAppearCharaView->StartAppear(*rorizRoom);
}

engine::Task<> RorizScene::RemakeRoom(bool isTutorial) {
  // Raid results and background rewards are sent only once, and nothing shows them here.
  const Response response =
      co_await net::FieldApi::RequestFiledPlayerDetailsAsync({.skipRaidHistory = true, .isRoriz = true});
  if (IsDestroyed()) co_return;
  co_await CreateRoom(response, isTutorial);
  ShowNewVisitors();
}

void RorizScene::ShowNewVisitors() const {
  for (RorizSummonItem* const item : rorizRoom->GetDirectingSummonItemList()) {
    item->isWaitAppearSummonChara = false;
    item->Show();
  }
}

}  // namespace home
