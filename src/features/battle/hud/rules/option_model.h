// The auto mode and the battle speed. They are saved between battles, either for all contents or for each, depending on
// the settings.

#pragma once

#include "app/save_data/save_data_key.h"
#include "realtime/messages/enumerations.h"

namespace battle {

using realtime::messages::AutoMode;
using realtime::messages::HighSpeed;

// Returns the mode after a click on the button. The first click leaves Manual, and no click returns to it. Throws
// InvalidOperation for an unknown value.
AutoMode NextAutoMode(AutoMode mode);
HighSpeed NextHighSpeed(HighSpeed speed);
float TimeScaleOf(HighSpeed speed);

// Returns whether the speed can be changed when the player is alone. `contentType` is a proto::ContentsType.
bool AllowsHighSpeed(int contentType);

class OptionModel {
 public:
  OptionModel(bool enableHighSpeed, int contentType);

  bool BattlePlayerPassiveNotification() const { return showsPassiveNotification; }
  bool EnableHighSpeed() const { return enableHighSpeed; }
  battle::AutoMode AutoMode() const { return autoMode; }
  battle::HighSpeed HighSpeed() const { return highSpeed; }

  void SetAutoMode(battle::AutoMode mode);                       // saves Manual as SemiAuto
  void SetHighSpeed(battle::HighSpeed speed, bool isOwnChoice);  // saves it only if `isOwnChoice`

 private:
  bool showsPassiveNotification;
  bool enableHighSpeed;
  app::SaveDataKey autoModeSaveDataKey = app::SaveDataKey::AutoModeKey;
  app::SaveDataKey highSpeedSaveDataKey = app::SaveDataKey::HighSpeedKey;
  battle::AutoMode autoMode;
  battle::HighSpeed highSpeed = battle::HighSpeed::Normal;
};

}  // namespace battle
