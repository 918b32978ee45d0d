#include "ui/settings/settings_visit.h"

#include "engine/rx/time.h"
#include "net/api/app_api.h"
#include "ui/settings/campaign_code.h"

namespace ui {
namespace {

// The last of several quick changes, once the slider rests.
rx::Observable<int> Settled(const rx::Observable<SoundVolumes>& volumes, int SoundVolumes::*which, int current) {
  return volumes.Select([which](const SoundVolumes& all) { return all.*which; })
      .StartWith(current)
      .DistinctUntilChanged()
      .Skip(1)
      .ThrottleFrame(3);
}

void FollowVolumes(const rx::Observable<SoundVolumes>& volumes, const SettingsSound& sound,
                   rx::CompositeDisposable& visit) {
  visit << volumes.Subscribe([set = sound.setBgm](const SoundVolumes& all) { set(all.bgm); })
        << Settled(volumes, &SoundVolumes::se, sound.current.se).Subscribe([sound](int volume) {
             sound.setSe(volume);
             sound.playSe("test_se");
           })
        << Settled(volumes, &SoundVolumes::voices, sound.current.voices).Subscribe([sound](int volume) {
             sound.setVoices(volume);
             sound.playVoice("test_voice");
           });
}

// One at a time: what is handed in meanwhile is lost.
void TakeCampaignCodes(const rx::Observable<std::string>& codes, rx::CompositeDisposable& visit) {
  const auto running = std::make_shared<engine::Task<>>();
  visit << codes.Subscribe([running](const std::string& code) {
    if (!*running || running->IsDone()) *running = UseCampaignCode(code);
  })
        << [running] { running->Dispose(); };
}

}  // namespace

engine::Task<> VisitSettings(SettingsControls controls, SettingsSound sound, engine::Task<> left) {
  {
    rx::CompositeDisposable visit;
    FollowVolumes(controls.volumes, sound, visit);
    TakeCampaignCodes(controls.campaignCodes, visit);
    co_await left;
  }
  const auto chosen = controls.read();
  app::ApplyConfigurations(chosen);
  co_await net::SettingApi::Update(chosen);
}

}  // namespace ui
