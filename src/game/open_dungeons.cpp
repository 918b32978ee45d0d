#include "game/open_dungeons.h"

#include "engine/scene/scenes.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "master/queries/contents.h"
#include "scene/navigation/transition.h"

namespace game {

rx::Disposable OpenDungeonsAtHome() {
  const auto isHome = [](auto) { return engine::Scenes::Active() == "field_normal"; };
  return scene::LifeCycle::ObserveStarted().First(isHome).Subscribe([](auto) {
    for (const auto* contents : master::ContentsMaster::FindAllInPeriod()) {
      const auto lock = dungeons::MakeContentsLock(*contents);
      if (lock->CheckUnlockable()) lock->Unlock();
    }
  });
}

}  // namespace game
