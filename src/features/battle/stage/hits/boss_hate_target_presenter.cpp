#include "features/battle/stage/hits/boss_hate_target_presenter.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"

namespace battle {

void BossHateTargetPresenter::Bind(int index, BattleCharacterController& boss) {
  const auto aimAt = [&supplier = supplier, index, current = std::make_shared<int16_t>()](int16_t targetId) {
    for (const auto& [id, isOn] : {std::pair(std::exchange(*current, targetId), false), std::pair(targetId, true)}) {
      if (const auto target = supplier.GetCharacterController(id))
        target->Deck()->recieveTarge.SetBossHateTarget(index, isOn);
    }
  };
  const auto died = dead.Observe().Where([id = boss.GetId()](int16_t deadId) { return deadId == id; });
  const rx::Observable<int16_t> targets = boss.Data().hateTarget;
  boss.GetModelDisposer() << targets.Merge(died.Select([](int16_t) { return int16_t{0}; })).Subscribe(aimAt)
                          << [aimAt] { aimAt(0); };  // in case the boss is removed while it is alive
}

void BossHateTargetPresenter::Dead(const BattleCharacterData& boss) { dead.OnNext(boss.id); }

}  // namespace battle
