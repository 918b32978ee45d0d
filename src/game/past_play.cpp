#include "game/past_play.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/scene/scenes.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "features/economy/passes/rules/advertising_portal.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/home/housing/rules/chara_book.h"
#include "master/master_repository.h"
#include "master/queries/contents.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/navigation/transition.h"

namespace game {
namespace {

void OpenDungeons() {
  for (const auto* contents : master::ContentsMaster::FindAllInPeriod()) {
    const auto lock = dungeons::MakeContentsLock(*contents);
    if (lock->CheckUnlockable()) lock->Unlock();
  }
}

void SeeDecks() {
  auto& badge = character::DeckBadge::Instance();
  badge.SyncMainDeckLastSlotNumber();
  for (const auto& [id, job] : app::StoredContext::Instance().Get<proto::StoredJob>()) badge.SyncSubDeckLastLevel(id);
}

void SeeNews() {
  const auto now = app::AppDateTime::Now();
  economy::AdvertisingPortalBadge::Showed(now);
  for (const auto* shop : master::MasterRepository::Get<pmaster::Shop>())
    economy::ShopCheckDateTimes::Set(shop->id(), now);
  home::RorizCharaBookRepository(app::StoredContext::Instance()).UpdateDialogOpenDate();
}

}  // namespace

rx::Disposable RecallPastPlay() {
  const auto isHome = [](auto) { return engine::Scenes::Active() == "field_normal"; };
  return scene::LifeCycle::ObserveStarted().First(isHome).Subscribe([](auto) {
    OpenDungeons();
    auto& saved = app::SaveData::Instance();
    saved.SetData(app::SaveDataKey::AppReviewCompleteRorizTrigger, true);
    if (saved.IsExistData(app::SaveDataKey::MainDeckLastSlotNumber)) return;  // this player has played here before
    SeeDecks();
    SeeNews();
  });
}

}  // namespace game
