// Plays the voices of characters.

#pragma once

#include <string>
#include <string_view>

#include "engine/sound/sound_device.h"

namespace pmaster {
class Equipment;
}

namespace audio {

enum class VoiceCategory : uint32_t { OutGame = 0, Battle = 1, Adv = 2, Card = 3, CharacterDetail = 7 };

// Identifies one line of a member's voice.
struct CharacterVoice {
  uint32_t memberId = 0;
  VoiceCategory category = VoiceCategory::OutGame;
  uint32_t voiceIndex = 0;  // selects one of the member's characters
  uint32_t number = 0;
};

struct VoiceHelper {
  static engine::Playback Play(std::string_view cue);
  static engine::Playback Play(uint32_t cueId);  // does nothing before the sound service has started
  static void VoiceStop();

  // Does nothing for an unknown member or one without a voice.
  static engine::Playback PlayCharacter(const CharacterVoice& voice);
  static engine::Playback PlayCharacter(const pmaster::Equipment& equipment, VoiceCategory category, uint32_t number);

  static std::string CueFormat(const CharacterVoice& voice);  // "V007_1005"
  static bool IsVoice(uint32_t memberId);
  static uint32_t GetVoiceIndex(const pmaster::Equipment& equipment);  // 0 for equipment that shows no character
};

}  // namespace audio
