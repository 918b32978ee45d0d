// One visit of the settings screen. Volumes are heard while their sliders move, campaign codes are taken as they come;
// everything else takes effect when the player leaves: on this device and at the server.

#pragma once

#include <functional>
#include <string>

#include "app/settings/configurations.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace ui {

struct SoundVolumes {
  int se = 0, bgm = 0, voices = 0;  // 0 to 100
};

// What the visit needs of the screen.
struct SettingsControls {
  std::function<app::Configurations()> read;  // what they show
  rx::Observable<SoundVolumes> volumes;
  rx::Observable<std::string> campaignCodes;
};

// And of what makes the sounds.
struct SettingsSound {
  SoundVolumes current;
  std::function<void(int)> setSe, setBgm, setVoices;
  // Lets the player hear the new volume.
  std::function<void(const std::string&cue)> playSe, playVoice;
};

// Ends once the server was told. Whoever drops it before `left` is done changes nothing but the volumes.
engine::Task<> VisitSettings(SettingsControls controls, SettingsSound sound, engine::Task<> left);

}  // namespace ui
