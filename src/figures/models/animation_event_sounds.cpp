/*
 * Turns events of animation clips into sound effects and voices, chosen by the event's name;
 * events with other names are ignored.
 */
#include "figures/models/animation_event_sounds.h"

#include "audio/sound.h"
#include "pmaster/equipment.pb.h"

namespace figures {

void SeForAnimationEvent::OnAnimationEvent(const engine::AnimationEvent& event) {
  if (event.name == "SE" || event.name == "InBuildSe")
    audio::Sound::Instance().GetSePlayer(event.text).Play(event.text);
}

void VoiceForAnimationEvent::SetUpEquipment(const pmaster::Equipment& equipment, audio::VoiceCategory category,
                                            uint32_t number) {
  // A member id of 0 stands for no character. The previous voice then stays stored, but the flag
  // silences it together with the "PlayVoice" cues.
  interactable = equipment.member_id() != 0;
  if (interactable) voice = {equipment.member_id(), category, audio::VoiceHelper::GetVoiceIndex(equipment), number};
}

void VoiceForAnimationEvent::OnAnimationEvent(const engine::AnimationEvent& event) {
  if (!interactable) return;
  if (event.name == "PlayVoice") audio::VoiceHelper::Play(event.text);
  if (event.name == "PlayCharacterVoice") audio::VoiceHelper::PlayCharacter(voice);
}

}  // namespace figures
