// Sends the selected auto mode and speed to the battle server. They change with its echo. The speed applies to all
// players in the room, so only the master client can change it.

#pragma once

#include "engine/rx/disposable.h"
#include "features/battle/hud/rules/option_model.h"

namespace battle {

class BattleOptionView;
class OptionPresenter;

class OptionInteractor {
 public:
  OptionInteractor(const OptionPresenter& presenter, OptionModel& option);

  void Sync();  // sends both at the start, after a resume and after a midway join

  battle::AutoMode AutoMode() const { return option.AutoMode(); }
  battle::HighSpeed HighSpeed() const { return option.HighSpeed(); }

 private:
  void BindAutoMode(const OptionPresenter& presenter);
  void BindHighSpeed(const OptionPresenter& presenter);
  bool CanChangeHighSpeed() const;
  void PublishAutoMode(battle::AutoMode mode);
  void PublishHighSpeed(battle::HighSpeed speed) const;

  OptionModel& option;
  BattleOptionView& view;
  battle::AutoMode requestedAutoMode;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
