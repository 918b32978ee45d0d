// The balloon in which characters speak during a battle.

#pragma once

#include "features/battle/hud/fading_view.h"

namespace battle {

struct BattleAdvDialogueData;

class BattleAdvView : public HudWidget {
 public:
  // Shows one line with its speaker's picture, which may be none, and ends when the balloon has left.
  engine::Task<> Play(BattleAdvDialogueData dialogue, engine::TexturePtr graphic);

 private:
  engine::Task<> WaitForVoice(std::string voiceId) const;
  engine::Task<> Fade(float from, float to);

  engine::Ref<engine::RawImage> picture{this, "picture"};
  engine::Ref<engine::Text> word{this, "word"};
  engine::Setting<float> timeDisplay{this, "timeDisplay", 3};            // of a line without voice
  engine::Setting<float> timeDisplayVoice{this, "timeDisplayVoice", 1};  // the least of one with
};

}  // namespace battle
