// The speech balloon of the characters during a battle.

#pragma once

#include "features/battle/hud/fading_view.h"

namespace battle {

struct BattleAdvDialogueData;

class BattleAdvView : public HudWidget {
 public:
  // Shows a line with the picture of its speaker, which may be null. Returns when the balloon has disappeared.
  engine::Task<> Play(BattleAdvDialogueData dialogue, engine::TexturePtr graphic);

 private:
  engine::Task<> WaitForVoice(std::string voiceId) const;
  engine::Task<> Fade(float from, float to);

  engine::Ref<engine::RawImage> picture{this, "picture"};
  engine::Ref<engine::Text> word{this, "word"};
  engine::Setting<float> timeDisplay{this, "timeDisplay", 3};            // seconds for a line without a voice
  engine::Setting<float> timeDisplayVoice{this, "timeDisplayVoice", 1};  // the shortest time for a line with a voice
};

}  // namespace battle
