// What the player chooses for a run of repeat battles: how many, when to stop before that, and in which mode.

#pragma once

#include <cstdint>
#include <memory>
#include <optional>

namespace battle {

struct RepeatSettings {
  enum class Mode { Normal, LowBattery, Background };  // Background: the server plays the battles

  // The options that were saved last, and as many battles as allowed. `limit` is the content's, such as its tries left.
  static std::shared_ptr<RepeatSettings> Load(std::optional<int32_t> limit = {});
  void Save() const;                   // the options, not the number of battles
  void Switch(Mode value, bool isOn);  // off leaves another mode as it is

  int32_t battles = 0;  // left to play
  int32_t maxBattles = 0;

  Mode mode = Mode::Normal;
  bool isDeadEnd = false;          // stop after a defeat
  bool isCharacterMaxEnd = false;  // or when that storage is full
  bool isAccessoryMaxEnd = false;
  bool isBagMaxEnd = false;
  bool isLevelMaxEnd = false;  // or when the job has reached its highest level
};

// Dialogs edit the settings of a run while it goes on.
using RepeatSettingsPtr = std::shared_ptr<RepeatSettings>;

// Who decides about the run: in a party its leader, whose count the members follow.
enum class RepeatRole { Alone, Leader, Member };

// Without a content's limit. Boost packs and the VIP rank add to the base.
int32_t BaseRepeatBattles();
int32_t ExtraRepeatBattles();

// Why a run stops, as the action log records it.
enum class FinishReason : int32_t { None, Complete, LvMax, Lose, CharaMax, AccessoryMax, BagMax, Abort };

bool IsJobLevelMax(uint32_t jobId);
// The first thing that is full and chosen to stop the run.
FinishReason FindReasonToStop(const RepeatSettings& settings, uint32_t jobId);

}  // namespace battle
