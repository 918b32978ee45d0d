#include "features/home/housing/room/roriz_character_voice.h"

#include "audio/voice_helper.h"
#include "engine/log.h"
#include "engine/random/random.h"
#include "engine/scene/instantiate.h"
#include "engine/sound/sound_device.h"
#include "engine/task/waits.h"
#include "features/home/field/characters/field_character.h"
#include "master/master_util.h"
#include "master/queries/housing.h"
#include "pmaster/roriz.pb.h"

namespace home {

std::vector<RorizCharacterVoice::Line> RorizCharacterVoice::LinesOf(const pmaster::RorizVisitorVoice& voice) {
  std::vector<Line> lines{{voice.voice_name1(), voice.text_voice1()}, {voice.voice_name2(), voice.text_voice2()},
                          {voice.voice_name3(), voice.text_voice3()}, {voice.voice_name4(), voice.text_voice4()},
                          {voice.voice_name5(), voice.text_voice5()}, {voice.voice_name6(), voice.text_voice6()}};
  std::erase_if(lines, [](const Line& line) { return line.cue.empty() && line.textId == 0; });
  return lines;
}

void RorizCharacterVoice::AnswerTaps(engine::SceneObject& model, uint32_t equipmentId, const BaseData& base) {
  // Favourites needn't be visitors, who alone have lines.
  if (!master::RorizVisitorMaster::FindById(equipmentId)) return;
  const auto row = master::RorizVisitorVoiceMaster::FindByEquipmentId(equipmentId);
  if (!row) return;
  const std::vector<Line> lines = LinesOf(*row);
  if (lines.empty()) return engine::LogError("The visitor voice " + std::to_string(row->id()) + " has no line.");

  auto& voice = model.Add<RorizCharacterVoice>();
  voice.base = base;
  model.Get<FieldCharacter>()->OnTap([&voice, lines] {
    voice.speaking.Clear();
    const int drawn = engine::SharedRandom().Next(static_cast<int>(lines.size()));
    voice.speaking = voice.Say(lines[static_cast<size_t>(drawn)]).Owned();
  });
}

engine::Weak<RorizCharacterFukidashiView> RorizCharacterVoice::CreateBubble(uint32_t textId) const {
  constexpr glm::vec3 kAboveHead{0, 1.85f, 0};
  if (textId == 0) return nullptr;
  auto& bubble = engine::InstantiateChild(*base.bubble, *base.parentFukidashi);
  bubble.SetText(master::MasterUtil::GetText(textId));
  bubble.Follow(Object(), kAboveHead);
  return bubble;
}

engine::Task<> RorizCharacterVoice::Say(Line line) {
  audio::VoiceHelper::VoiceStop();
  const auto bubble = CreateBubble(line.textId);
  engine::Playback playback = line.cue.empty() ? engine::Playback() : audio::VoiceHelper::Play(line.cue);
  const rx::Guard cleanUp([&] {
    playback.Stop(true);
    if (bubble) bubble->Object().Destroy();
  });
  if (bubble) bubble->Animation().PlayAnimationForEnter().Forget();
  // If the voice file is missing, the bubble shows as long as without a voice.
  if (playback.Id() == 0)
    co_await engine::Seconds(master::MasterUtil::GetConstantValue<int32_t>("speech_bubble_only_display_time", 5));
  else
    co_await engine::Until([&] { return playback.Status() == engine::PlaybackStatus::Removed; });
  if (bubble) co_await bubble->Animation().PlayAnimationForExit();
}

}  // namespace home
