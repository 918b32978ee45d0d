// Components that play sounds at events of animation clips. The event's text is the cue name.

#pragma once

#include "audio/voice_helper.h"
#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"

namespace figures {

// Handles the events "SE" and "InBuildSe".
class SeForAnimationEvent : public engine::Component, public engine::AnimationEventHandler {
 public:
  void OnAnimationEvent(const engine::AnimationEvent& event) override;
};

// Handles the event "PlayVoice", and "PlayCharacterVoice" with the character that was set.
class VoiceForAnimationEvent : public engine::Component, public engine::AnimationEventHandler {
 public:
  void SetUp(const audio::CharacterVoice& value) { voice = value; }
  // Selects the voice of the equipment's character; silent if it has none.
  void SetUpEquipment(const pmaster::Equipment& equipment, audio::VoiceCategory category, uint32_t number);

  void OnAnimationEvent(const engine::AnimationEvent& event) override;

  bool interactable = true;

 private:
  audio::CharacterVoice voice;
};

}  // namespace figures
