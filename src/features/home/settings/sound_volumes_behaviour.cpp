/*
 * Connects three sliders to the sound volumes. The restored volumes are put into the sliders
 * before the subscriptions start. Any later change applies all three volumes together: music
 * follows each step, while effects and voices wait until the slider rests and then play a sample.
 */
#include "features/home/settings/sound_volumes_behaviour.h"

#include "app/settings/sound_volumes.h"
#include "engine/rx/time.h"
#include "features/home/settings/configuration_items.h"
#include "ui/controls/slider_with_button.h"
#include "ui/sounds/test_sounds.h"

namespace home {
namespace {

// Plays one test sound when the slider has come to rest, not one for each step.
constexpr int kFramesAtRest = 3;

// Fractions are cut off before the comparison: 40.2, 40.7 and 41.0 become 40, 40 and 41, and only
// 41 is emitted, because Skip(1) drops the first number.
rx::Observable<int> ObserveChanges(const ConfigurationItemBySlider& item) {
  return item.Slider()
      .ObserveValue()
      .Select([](const ui::SliderValueEvent& value) { return static_cast<int>(value.current); })
      .DistinctUntilChanged()
      .Skip(1);
}

}  // namespace

SoundVolumesBehaviour::SoundVolumesBehaviour() = default;
SoundVolumesBehaviour::~SoundVolumesBehaviour() = default;

void SoundVolumesBehaviour::Created() {
  const auto volumes = app::SoundVolumes::Restore();
  se->Slider().SetValue(static_cast<float>(volumes.se));
  bgm->Slider().SetValue(static_cast<float>(volumes.bgm));
  voices->Slider().SetValue(static_cast<float>(volumes.voices));

  const auto test = [this](const ConfigurationItemBySlider& item, ui::TestSound sound) {
    // Apply() comes before Play(), so that the sample is heard at the new volume.
    subscriptions << ObserveChanges(item).ThrottleFrame(kFramesAtRest).Subscribe([this, sound](int) {
      Apply();
      ui::Play(sound);
    });
  };
  test(*se, ui::TestSound::Se);
  test(*voices, ui::TestSound::Voice);
  subscriptions << ObserveChanges(*bgm).Subscribe([this](int) { Apply(); });
}

void SoundVolumesBehaviour::Apply() const {
  const auto volume = [](const ConfigurationItemBySlider& item) { return static_cast<int>(item.Slider().Value()); };
  app::SoundVolumes{.se = volume(*se), .bgm = volume(*bgm), .voices = volume(*voices)}.Apply();
}

}  // namespace home
