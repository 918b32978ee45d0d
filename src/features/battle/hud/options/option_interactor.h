// Sends the chosen auto mode and speed to the battle server. They take effect with its echo. The speed holds for the
// whole room, so only the master client may change it.

#pragma once

#include "engine/rx/disposable.h"
#include "features/battle/hud/rules/option_model.h"

namespace battle {

class BattleOptionView;
class OptionPresenter;

class OptionInteractor {
 public:
  OptionInteractor(const OptionPresenter& presenter, OptionModel& option);

  void Sync();  // sends both again: at the start, after a resume and after joining midway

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
