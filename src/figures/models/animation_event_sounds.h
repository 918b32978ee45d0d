// Components that answer the events of animation clips with sounds. The event's text is the cue name.

#pragma once

#include "audio/voice_helper.h"
#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"

namespace figures {

// Events "SE" and "InBuildSe".
class SeForAnimationEvent : public engine::Component, public engine::AnimationEventHandler {
 public:
  void OnAnimationEvent(const engine::AnimationEvent& event) override;
};

// Events "PlayVoice", and "PlayCharacterVoice" for the voice that was set up.
class VoiceForAnimationEvent : public engine::Component, public engine::AnimationEventHandler {
 public:
  void SetUp(const audio::CharacterVoice& value) { voice = value; }
  // Silent for equipment that portrays nobody.
  void SetUpEquipment(const pmaster::Equipment& equipment, audio::VoiceCategory category, uint32_t number);

  void OnAnimationEvent(const engine::AnimationEvent& event) override;

  bool interactable = true;

 private:
  audio::CharacterVoice voice;
};

}  // namespace figures
