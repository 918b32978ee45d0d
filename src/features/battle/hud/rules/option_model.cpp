/*
 * Holds the rules for stepping through auto modes and speeds, and loads and saves the player's
 * choice. The OptionModel constructor picks the save keys, then reads both values through
 * StoredOption, which replaces values out of range. The setters later write to the same keys.
 */
#include "features/battle/hud/rules/option_model.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "app/settings/configurations.h"
#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {
namespace {

using app::SaveDataKey;

// Gives the speed as a number for the two functions below. It throws for a value above High, so an
// unknown speed from an event can't become a time scale.
int SpeedStep(HighSpeed speed) {
  const int step = static_cast<int>(speed);
  if (speed > HighSpeed::High) throw engine::InvalidOperation(engine::Format("Invalid hight speed. speed:{0}.", step));
  return step;
}

// A damaged save file may have an unknown value.
template <class Option>
Option StoredOption(SaveDataKey key, Option otherwise, Option last) {
  const int stored = app::SaveData::Instance().GetData(key, static_cast<int>(otherwise));
  return stored >= 0 && stored <= static_cast<int>(last) ? static_cast<Option>(stored) : otherwise;
}

}  // namespace

// After the first click the modes form a cycle of three: FullAutoSwitchOff, FullAutoSwitchOn,
// SemiAuto. A value outside the enum falls through to the throw.
AutoMode NextAutoMode(AutoMode mode) {
  switch (mode) {
    case AutoMode::Manual:
    case AutoMode::SemiAuto:
      return AutoMode::FullAutoSwitchOff;
    case AutoMode::FullAutoSwitchOff:
      return AutoMode::FullAutoSwitchOn;
    case AutoMode::FullAutoSwitchOn:
      return AutoMode::SemiAuto;
  }
  throw engine::InvalidOperation(engine::Format("Invalid auto mode. mode:{0}.", static_cast<int>(mode)));
}

// Steps 0, 1 and 2 follow each other, and 2 wraps around to 0.
HighSpeed NextHighSpeed(HighSpeed speed) { return static_cast<HighSpeed>((SpeedStep(speed) + 1) % 3); }

// Each step adds half the normal pace: step 0 gives 1, step 1 gives 1.5 and step 2 gives 2.
float TimeScaleOf(HighSpeed speed) { return 1 + 0.5f * static_cast<float>(SpeedStep(speed)); }

bool AllowsHighSpeed(int contentType) {
  // Story, weekly monsters, treasure, tower, arena, the two extra towers, risk dungeon, comeback, solo risk event.
  constexpr int kContents[] = {1, 3, 5, 6, 14, 19, 20, 21, 22, 24};
  return std::ranges::find(kContents, contentType) != std::end(kContents);
}

OptionModel::OptionModel(bool enableHighSpeed, int contentType) : enableHighSpeed(enableHighSpeed) {
  showsPassiveNotification = app::IsSwitchedOn(SaveDataKey::ConfigurationsBattlePlayerPassiveNotification);
  if (app::IsSwitchedOn(SaveDataKey::ConfigurationsBattleSettingsHoldingEachContents)) {
    // Each content type gets its own key at an offset from the prefix, so type 5 uses the prefix
    // value plus 5. Without this setting, the shared default keys stay in use. The keys must be
    // chosen before the reads below.
    autoModeSaveDataKey = static_cast<SaveDataKey>(static_cast<int>(SaveDataKey::AutoModeKeyPrefix) + contentType);
    highSpeedSaveDataKey = static_cast<SaveDataKey>(static_cast<int>(SaveDataKey::HighSpeedKeyPrefix) + contentType);
  }
  autoMode = StoredOption(autoModeSaveDataKey, AutoMode::SemiAuto, AutoMode::FullAutoSwitchOn);
  // If high speed is disabled, the saved speed is ignored and stays untouched, and the battle
  // starts at Normal.
  if (enableHighSpeed) highSpeed = StoredOption(highSpeedSaveDataKey, HighSpeed::Normal, HighSpeed::High);
}

void OptionModel::SetAutoMode(battle::AutoMode mode) {
  autoMode = mode;
  // Only the saved value is replaced. The current battle keeps Manual, but the next one starts in
  // SemiAuto.
  const auto stored = mode == AutoMode::Manual ? AutoMode::SemiAuto : mode;
  app::SaveData::Instance().SetData(autoModeSaveDataKey, static_cast<int>(stored));
}

void OptionModel::SetHighSpeed(battle::HighSpeed speed, bool isOwnChoice) {
  highSpeed = speed;
  if (enableHighSpeed && isOwnChoice) app::SaveData::Instance().SetData(highSpeedSaveDataKey, static_cast<int>(speed));
}

}  // namespace battle
