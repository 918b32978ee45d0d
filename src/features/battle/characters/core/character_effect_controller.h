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

// What effects need to know of the character that they are placed on.
class ICharacterEffectDataProvider {
 public:
  virtual ~ICharacterEffectDataProvider() = default;
  virtual engine::SceneObject& CharacterTransform() const = 0;  // its model
  virtual figures::CharacterSize CharacterSize() const = 0;
  virtual float EffectScale() const = 0;
  virtual float TimeScale() const = 0;
  virtual engine::SceneObject& GetLocation(figures::LocationType type) const = 0;
};

// One play of an effect on a character. The id "" or "0" means none.
struct CharacterEffect {
  std::string id;
  int trigger = 0;
  int stopTrigger = -1;  // the effect's ending, if it has one
  figures::LocationType position = figures::LocationType::EffectRoot;
  figures::LocationType rotation = figures::LocationType::EffectRoot;
  bool isCharacterSize = true;
  int playMaxCount = 0;  // older copies beyond so many make way; 0: no limit
  figures::EffectShowFlag showFlag = figures::EffectShowFlag::Default;
};

class CharacterEffectController {
 public:
  CharacterEffectController() = default;  // for effects without a character; it has no queue
  // Plays nothing if the player chose not to see the effects of such a deck.
  CharacterEffectController(const ICharacterEffectDataProvider& parent, int16_t id, const DeckTypes& types);
  ~CharacterEffectController() { Release(); }
  CharacterEffectController(const CharacterEffectController&) = delete;
  CharacterEffectController& operator=(const CharacterEffectController&) = delete;

  // Not placed yet. It plays at the character's speed. Null if it was refused.
  figures::PlayingEffectPtr PlayEffect(const CharacterEffect& effect);
  // The same, placed and sized on `character`. It stays where it started.
  figures::PlayingEffectPtr PlayAt(const CharacterEffect& effect, const ICharacterEffectDataProvider& character);
  void PlayEffectPresetData(const figures::CharacterEffectPresetData& preset);

  // Both play an effect's ending first, if it has one.
  void OnStopEffect(const figures::PlayingEffectPtr& effect);
  void StopEffect(const std::string& name, int trigger);

  // Queued presets play one after another; the longer the queue, the shorter the gaps.
  void AddRequestPlayEffect(const figures::CharacterEffectPresetData& preset);
  void UpdateReqeustPlayEffect();  // every frame

  void Release();

  // Makes an effect as large as the character.
  static void SetLocalScale(figures::PlayingEffectController& effect, const ICharacterEffectDataProvider& character);

 private:
  struct Playing {
    int trigger;  // the part that plays now
    figures::PlayingEffectPtr effect;
  };
  std::vector<figures::PlayingEffectPtr> Find(const std::string& name, int trigger) const;

  const ICharacterEffectDataProvider* parent = nullptr;
  int64_t originator = figures::kUniversalOriginator;
  bool isPlayer = true;
  bool isEnabled = true;
  std::vector<Playing> effects;  // oldest first
  std::deque<figures::CharacterEffectPresetData> requests;
  float delayLeft = 0;
};

}  // namespace battle
