// The three events that move a battle on, as the main routine's presenter hands them to the battle's controller.

#pragma once

#include "features/battle/flow/routine/main_routine_presenter.h"

namespace battle {

class IBattleControllerAdapter {
 public:
  virtual ~IBattleControllerAdapter() = default;

  virtual rx::CompositeDisposable& Disposable() = 0;  // owns what must not outlast the wave
  virtual void Start(const std::vector<messages::DeckResponse>& enemies) = 0;
  virtual void WaveEnd(const messages::NextWaveReponse& response) = 0;
  virtual void Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) = 0;
};

}  // namespace battle
