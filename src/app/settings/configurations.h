// The player's settings as texts by name, for the settings screen:
//
//   "Graphics_Quality": "High"   "BattleResultAuto": "On"   "Notifications_All": "Off"
//
// Graphics, battle and feed settings are saved on the device and take effect at once; notification and automatic sale
// settings are saved on the server.

#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "app/save_data/save_data_key.h"

namespace puser {
class Setting;
}

namespace app {

using Configurations = std::map<std::string, std::string>;

// Returns the value of a switch that is saved on the device. Throws KeyNotFound for other keys.
bool IsSwitchedOn(SaveDataKey key);

// Returns the current settings. Those of the server are off if `onServer` is null.
Configurations LoadConfigurations(const puser::Setting* onServer);
// The frame rate and resolution that come with a graphics quality.
Configurations LevelsOfQuality(const std::string& quality);
// Applies and saves the settings of the device.
void ApplyConfigurations(const Configurations& configurations);
// The settings of the server, as parameters for "/setting/update".
std::vector<std::pair<std::string, std::string>> ServerConfigurations(const Configurations& configurations);

}  // namespace app
