#include "app/settings/sound_volumes.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "engine/sound/sound_device.h"
#include "engine/values/rounding.h"

namespace app {
namespace {

// A bus of the mixer and the key of its saved volume, both from 0 to 1.
struct Bus {
  const char* name;
  SaveDataKey key;
  int SoundVolumes::* volume;
};
constexpr Bus kBuses[] = {{"Se", SaveDataKey::SeVolume, &SoundVolumes::se},
                          {"Music", SaveDataKey::BgmVolume, &SoundVolumes::bgm},
                          {"Voice", SaveDataKey::VoiceVolume, &SoundVolumes::voices}};

float ToShare(int percent) { return static_cast<float>(percent) / 100; }
int ToPercent(float share) { return std::clamp(engine::TruncateTo<int>(engine::RoundHalfEven(share * 100)), 0, 100); }

}  // namespace

SoundVolumes SoundVolumes::Saved() {
  SoundVolumes volumes;
  for (const auto& bus : kBuses)
    volumes.*bus.volume = ToPercent(SaveData::Instance().GetData(bus.key, ToShare(volumes.*bus.volume)));
  return volumes;
}

SoundVolumes SoundVolumes::Restore() {
  const SoundVolumes volumes = Saved();
  for (const auto& bus : kBuses) engine::SoundDevice::Current().SetBusVolume(bus.name, ToShare(volumes.*bus.volume));
  return volumes;
}

void SoundVolumes::Apply() const {
  for (const auto& bus : kBuses) SaveData::Instance().SetData(bus.key, ToShare(this->*bus.volume));
  Restore();
}

}  // namespace app
