// Plays the effects that belong to one character, and stops them when the character is released.

#pragma once

#include <deque>
#include <string>
#include <vector>

#include "figures/effects/effect.h"
#include "figures/effects/playing_effect_controller.h"
#include "figures/presets/character_effect_preset.h"

namespace battle {

struct DeckTypes;

// The data of a character that its effects need.
class ICharacterEffectDataProvider {
 public:
  virtual ~ICharacterEffectDataProvider() = default;
  virtual engine::SceneObject& CharacterTransform() const = 0;  // the model
  virtual figures::CharacterSize CharacterSize() const = 0;
  virtual float EffectScale() const = 0;
  virtual float TimeScale() const = 0;
  virtual engine::SceneObject& GetLocation(figures::LocationType type) const = 0;
};

// Describes an effect on a character. The ids "" and "0" play nothing.
struct CharacterEffect {
  std::string id;
  int trigger = 0;
  int stopTrigger = -1;  // the trigger that ends the effect, or -1
  figures::LocationType position = figures::LocationType::EffectRoot;
  figures::LocationType rotation = figures::LocationType::EffectRoot;
  bool isCharacterSize = true;
  int playMaxCount = 0;  // the most copies that play at once; 0: unlimited
  figures::EffectShowFlag showFlag = figures::EffectShowFlag::Default;
};

class CharacterEffectController {
 public:
  CharacterEffectController() = default;  // for effects without a character; has no queue
  // Plays nothing if the player has switched off the effects of such characters.
  CharacterEffectController(const ICharacterEffectDataProvider& parent, int16_t id, const DeckTypes& types);
  ~CharacterEffectController() { Release(); }
  CharacterEffectController(const CharacterEffectController&) = delete;
  CharacterEffectController& operator=(const CharacterEffectController&) = delete;

  // Plays an effect at the character's speed, without placing it. Returns null if the effect is switched off or
  // unknown.
  figures::PlayingEffectPtr PlayEffect(const CharacterEffect& effect);
  // Plays an effect at the current position and in the size of `character`.
  figures::PlayingEffectPtr PlayAt(const CharacterEffect& effect, const ICharacterEffectDataProvider& character);
  void PlayEffectPresetData(const figures::CharacterEffectPresetData& preset);

  // Both functions play the end of an effect first, if it has one.
  void OnStopEffect(const figures::PlayingEffectPtr& effect);
  void StopEffect(const std::string& name, int trigger);

  // Queues a preset. The more presets are waiting, the shorter the pauses between them.
  void AddRequestPlayEffect(const figures::CharacterEffectPresetData& preset);
  void UpdateReqeustPlayEffect();  // call in each frame

  void Release();

  // Scales an effect to the size of the character.
  static void SetLocalScale(figures::PlayingEffectController& effect, const ICharacterEffectDataProvider& character);

 private:
  struct Playing {
    int trigger;  // the trigger that is playing
    figures::PlayingEffectPtr effect;
  };
  std::vector<figures::PlayingEffectPtr> Find(const std::string& name, int trigger) const;

  const ICharacterEffectDataProvider* parent = nullptr;
  int64_t originator = figures::kUniversalOriginator;
  bool isPlayer = true;
  bool isEnabled = true;
  std::vector<Playing> effects;  // the oldest first
  std::deque<figures::CharacterEffectPresetData> requests;
  float delayLeft = 0;
};

}  // namespace battle
