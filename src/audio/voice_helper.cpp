/*
 * Turns a member, a category and a number into the name of a voice cue and plays it through the
 * sound service. Equipment is first reduced to its member and voice index, then takes the same
 * path. Members are checked against the master data before a name is built, so a silent member
 * doesn't cause a search for a cue.
 */
#include "audio/voice_helper.h"

#include "audio/sound.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/npc.pb.h"

namespace audio {

engine::Playback VoiceHelper::Play(std::string_view cue) { return Sound::Instance().GetVoicePlayer(cue).Play(cue); }

engine::Playback VoiceHelper::Play(uint32_t cueId) {
  // Asks whether the service exists first, since this overload may be called before it has
  // started; the one that takes a name has no such check.
  return Sound::Exists() ? Sound::Instance().Play(SoundType::Voice, static_cast<int>(cueId)) : engine::Playback();
}

void VoiceHelper::VoiceStop() { Sound::Instance().Stop(SoundType::Voice); }

engine::Playback VoiceHelper::PlayCharacter(const CharacterVoice& voice) {
  return IsVoice(voice.memberId) ? Play(CueFormat(voice)) : engine::Playback();
}

engine::Playback VoiceHelper::PlayCharacter(const pmaster::Equipment& equipment, VoiceCategory category,
                                            uint32_t number) {
  return PlayCharacter({equipment.member_id(), category, GetVoiceIndex(equipment), number});
}

std::string VoiceHelper::CueFormat(const CharacterVoice& voice) {
  // Member 7, category Battle (1), voice index 0 and number 5 give "V007_1005". The name must
  // match the cue in the sheet exactly, so the padding matters.
  return engine::Format("V{0:000}_{1:0}{2:0}{3:00}", voice.memberId, static_cast<uint32_t>(voice.category),
                        voice.voiceIndex, voice.number);
}

bool VoiceHelper::IsVoice(uint32_t memberId) {
  if (memberId == 0) return false;
  const auto member = master::Find<pmaster::Member>(memberId);
  return member && member->is_voice() != 0;
}

uint32_t VoiceHelper::GetVoiceIndex(const pmaster::Equipment& equipment) {
  const auto character = master::Find<pmaster::EquipmentCharacter>(equipment.equipment_character_id());
  return character ? character->voice_index() : 0;
}

}  // namespace audio
