#include "game/past_play.h"

#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/scene/scenes.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "master/queries/contents.h"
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

}  // namespace

rx::Disposable RecallPastPlay() {
  const auto isHome = [](auto) { return engine::Scenes::Active() == "field_normal"; };
  return scene::LifeCycle::ObserveStarted().First(isHome).Subscribe([](auto) {
    OpenDungeons();
    SeeDecks();
    app::SaveData::Instance().SetData(app::SaveDataKey::AppReviewCompleteRorizTrigger, true);
  });
}

}  // namespace game
