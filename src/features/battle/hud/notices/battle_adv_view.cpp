#include "features/battle/hud/notices/battle_adv_view.h"

#include "audio/voice_helper.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/battle/state/rules/stage/battle_adv_data.h"

namespace battle {

engine::Task<> BattleAdvView::Play(BattleAdvDialogueData dialogue, engine::TexturePtr graphic) {
  const bool isLeft = dialogue.posType == BattleAdvDialogueData::AppearPosType::Left;
  (isLeft ? word->Object() : picture->Object()).MoveToFront();
  picture->Object().SetActive(graphic != nullptr);
  picture->SetTexture(std::move(graphic));
  word->SetText(dialogue.word);

  SetActive(true);
  const rx::Guard hide([view = engine::Weak(this)] {
    if (view) view->SetActive(false);
  });
  co_await Fade(0, 1);
  co_await WaitForVoice(dialogue.voiceId);
  co_await Fade(1, 0);
}

engine::Task<> BattleAdvView::Fade(float from, float to) {
  return engine::Tween::FromTo(from, to, 0.2, [this](float alpha) { SetAlpha(alpha); }).SetTarget(this).Play().Done();
}

engine::Task<> BattleAdvView::WaitForVoice(std::string voiceId) const {
  if (voiceId.empty()) co_return co_await engine::Seconds(timeDisplay);
  const auto voice = audio::VoiceHelper::Play(voiceId);
  co_await engine::Seconds(timeDisplayVoice);
  co_await engine::Until([&voice] { return voice.Status() == engine::PlaybackStatus::Removed; });
}

}  // namespace battle
