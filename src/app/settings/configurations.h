// The player's choices as the settings screen shows them: a text for each of its items, by the item's name.
//
//   "Graphics_Quality": "High"   "BattleResultAuto": "On"   "Notifications_All": "Off"
//
// Graphics, battle and feed options live on this device and take effect at once; notifications and automatic sales live
// on the server.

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

// A switch that a feature reads from the save data itself.
bool IsSwitchedOn(SaveDataKey key);

// What holds now. Without the server's record all that it keeps is off.
Configurations LoadConfigurations(const puser::Setting* onServer);
// What another graphics quality brings along: the frame rate and the resolution of its tier.
Configurations LevelsOfQuality(const std::string& quality);
// Puts the part of the device into effect and keeps it.
void ApplyConfigurations(const Configurations& configurations);
// The part of the server, as "/setting/update" wants it.
std::vector<std::pair<std::string, std::string>> ServerConfigurations(const Configurations& configurations);

}  // namespace app
