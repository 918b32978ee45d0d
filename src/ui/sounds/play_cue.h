// Components that play a sound each time their object becomes active:
//
//   "@components": [ { "@type": "PlaySECueName", "cueName": "se_sys_02", "delay": 0.5 } ]

#pragma once

#include "audio/sound.h"
#include "engine/scene/component.h"

namespace ui {

class PlayCueName : public engine::Component {
 protected:
  virtual audio::SoundPlayer PlayerOf(const std::string& cue) const = 0;

 private:
  void Enabled() override;
  void Update() override;
  void PlayCue() const { PlayerOf(cueName).Play(cueName.Get()); }

  engine::Setting<std::string> cueName{this, "cueName"};
  engine::Setting<float> delay{this, "delay"};
  double timer = 0;
};

class PlaySECueName : public PlayCueName {
  audio::SoundPlayer PlayerOf(const std::string& cue) const override {
    return audio::Sound::Instance().GetSePlayer(cue);
  }
};

class PlayVoiceCueName : public PlayCueName {
  audio::SoundPlayer PlayerOf(const std::string&) const override { return audio::Sound::Instance().VoicePlayer(); }
};

// A sound that code can mute while it changes a control itself.
class PlaySeWithMute {
 public:
  explicit PlaySeWithMute(std::function<void()> playSe, bool enableMute = false)
      : playSe(std::move(playSe)), enableMute(enableMute) {}

  void EnableMute(bool value) { enableMute = value; }
  bool IsMute() const { return enableMute; }
  void PlaySe() const {
    if (!enableMute) playSe();
  }

 private:
  std::function<void()> playSe;
  bool enableMute;
};

}  // namespace ui
