#include "features/battle/stage/hits/boss_hate_target_presenter.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"

namespace battle {

void BossHateTargetPresenter::Bind(int index, BattleCharacterController& boss) {
  const auto mark = [&supplier = supplier, index](int16_t targetId, bool isOn) {
    if (const auto target = supplier.GetCharacterController(targetId))
      target->Deck()->recieveTarge.SetBossHateTarget(index, isOn);
  };
  const auto died = dead.Observe().Where([id = boss.GetId()](int16_t deadId) { return deadId == id; });
  const rx::Observable<int16_t> targets = boss.Data().hateTarget;
  boss.GetModelDisposer() << targets.Merge(died.Select([](int16_t) { return int16_t{0}; }))
                                 .Subscribe([mark, previous = int16_t{0}](int16_t target) mutable {
                                   mark(std::exchange(previous, target), false);
                                   mark(target, true);
                                 });
}

void BossHateTargetPresenter::Dead(const BattleCharacterData& boss) { dead.OnNext(boss.id); }

}  // namespace battle
