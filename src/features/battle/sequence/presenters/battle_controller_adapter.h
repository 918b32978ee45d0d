// The events with which the main routine's presenter controls the battle sequence.

#pragma once

#include "features/battle/flow/routine/main_routine_presenter.h"

namespace battle {

class IBattleControllerAdapter {
 public:
  virtual ~IBattleControllerAdapter() = default;

  virtual rx::CompositeDisposable& Disposable() = 0;  // disposed at the end of the wave
  virtual void Start(const std::vector<messages::DeckResponse>& enemies) = 0;
  virtual void WaveEnd(const messages::NextWaveReponse& response) = 0;
  virtual void Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) = 0;
};

}  // namespace battle
