// The auto mode and the battle speed, kept between battles: once for all contents, or for each if the settings say so.

#pragma once

#include "app/save_data/save_data_key.h"
#include "realtime/messages/enumerations.h"

namespace battle {

using realtime::messages::AutoMode;
using realtime::messages::HighSpeed;

// What a click leads to. Manual is left by the first click and never reached again. Unknown values are an
// InvalidOperation.
AutoMode NextAutoMode(AutoMode mode);
HighSpeed NextHighSpeed(HighSpeed speed);
float TimeScaleOf(HighSpeed speed);

// Whether solo battles of this proto::ContentsType may be sped up.
bool AllowsHighSpeed(int contentType);

class OptionModel {
 public:
  OptionModel(bool enableHighSpeed, int contentType);

  bool BattlePlayerPassiveNotification() const { return showsPassiveNotification; }
  bool EnableHighSpeed() const { return enableHighSpeed; }
  battle::AutoMode AutoMode() const { return autoMode; }
  battle::HighSpeed HighSpeed() const { return highSpeed; }

  void SetAutoMode(battle::AutoMode mode);                       // Manual is stored as SemiAuto
  void SetHighSpeed(battle::HighSpeed speed, bool isOwnChoice);  // only those are stored

 private:
  bool showsPassiveNotification;
  bool enableHighSpeed;
  app::SaveDataKey autoModeSaveDataKey = app::SaveDataKey::AutoModeKey;
  app::SaveDataKey highSpeedSaveDataKey = app::SaveDataKey::HighSpeedKey;
  battle::AutoMode autoMode;
  battle::HighSpeed highSpeed = battle::HighSpeed::Normal;
};

}  // namespace battle
