// The settings of a run of repeat battles: the number of battles, the conditions for stopping, and the mode.

#pragma once

#include <cstdint>
#include <memory>
#include <optional>

namespace battle {

struct RepeatSettings {
  enum class Mode { Normal, LowBattery, Background };  // Background: the server plays them

  // Returns the saved options with the largest allowed number of battles. `limit` is that of the content, such as the
  // remaining tries.
  static std::shared_ptr<RepeatSettings> Load(std::optional<int32_t> limit = {});
  void Save() const;                   // saves all but the number of battles
  void Switch(Mode value, bool isOn);  // switching a mode off doesn't change another mode

  int32_t battles = 0;  // remaining battles
  int32_t maxBattles = 0;

  Mode mode = Mode::Normal;
  bool isDeadEnd = false;          // stop after a defeat
  bool isCharacterMaxEnd = false;  // stop if the character storage is full
  bool isAccessoryMaxEnd = false;
  bool isBagMaxEnd = false;
  bool isLevelMaxEnd = false;  // stop if the job has reached its highest level
};

// Shared, because dialogs edit the settings of a running run.
using RepeatSettingsPtr = std::shared_ptr<RepeatSettings>;

// The player's role in a repeat run. Members of a party follow the leader's settings.
enum class RepeatRole { Alone, Leader, Member };

// The number of battles that a run may have, without the limit of the content. Boost packs and the VIP rank add to the
// base.
int32_t BaseRepeatBattles();
int32_t ExtraRepeatBattles();

// The reason why a run stops, as written to the action log.
enum class FinishReason : int32_t { None, Complete, LvMax, Lose, CharaMax, AccessoryMax, BagMax, Abort };

bool IsJobLevelMax(uint32_t jobId);
// Returns the first selected condition that is met.
FinishReason FindReasonToStop(const RepeatSettings& settings, uint32_t jobId);

}  // namespace battle
