// The steps that make one character: loading, the model, and joining it to its deck's controller.

#pragma once

#include <functional>

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/core/state_creator.h"
#include "figures/composers/character_composer.h"

namespace realtime::messages {
struct CharacterResponse;
struct DeckResponse;
}  // namespace realtime::messages

namespace battle {

// By the character's place in its deck's list.
using ComposerFactory = std::function<figures::ComposerPtr(size_t place, const BattleCharacterData& data)>;

struct CharacterLoadedResource {
  figures::ModelLoaderPtr modelCreator;
  figures::StateAssets baseAssets, skillAssets;
  engine::TexturePtr icon;
  std::vector<std::shared_ptr<const void>> loaders;  // holding them keeps all of it cached
};

class BattleCharacterCreator {
 public:
  // Without a brain, timelines move no camera.
  BattleCharacterCreator(StageEffectInteractor& stageEffect, CharacterOptions options, engine::CameraBrain* cameraBrain)
      : stageEffect(stageEffect), options(options), cameraBrain(cameraBrain) {}

  static figures::ComposerPtr CreateComposer(const realtime::messages::CharacterResponse& response,
                                             const WeaponData& weapon);
  static ComposerFactory ComposersOf(const realtime::messages::DeckResponse& deck);

  // If the model can't be loaded, the client leaves the room and offers the way to the title.
  static engine::Task<CharacterLoadedResource> LoadResources(figures::ComposerPtr composer, CharacterPtr data,
                                                             bool useIcon);

  ControllerPtr CreateController(const DeckPtr& deck) const;
  // Builds the state machine into `parts`, and from them a core of the controller.
  void AddCharacter(BattleCharacterController& controller, CharacterParts parts, const CharacterLoadedResource& loaded,
                    StateCreator states, SpecialMonsterPresenter* specialMonsters) const;

 private:
  StageEffectInteractor& stageEffect;
  CharacterOptions options;
  engine::CameraBrain* cameraBrain;
};

}  // namespace battle
