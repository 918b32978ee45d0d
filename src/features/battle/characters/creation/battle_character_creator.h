// The steps of creating a character: loading its files, building the model, and adding it to the controller of its
// deck.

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

// `place` is the index in the deck's list of characters.
using ComposerFactory = std::function<figures::ComposerPtr(size_t place, const BattleCharacterData& data)>;

struct CharacterLoadedResource {
  figures::ModelLoaderPtr modelCreator;
  figures::StateAssets baseAssets, skillAssets;
  engine::TexturePtr icon;
  std::vector<std::shared_ptr<const void>> loaders;  // keep the assets cached
};

class BattleCharacterCreator {
 public:
  // Without a `cameraBrain`, timelines don't control the camera.
  BattleCharacterCreator(StageEffectInteractor& stageEffect, CharacterOptions options, engine::CameraBrain* cameraBrain)
      : stageEffect(stageEffect), options(options), cameraBrain(cameraBrain) {}

  static figures::ComposerPtr CreateComposer(const realtime::messages::CharacterResponse& response,
                                             const WeaponData& weapon);
  static ComposerFactory ComposersOf(const realtime::messages::DeckResponse& deck);

  // If the model can't be loaded, the client leaves the room and offers to return to the title.
  static engine::Task<CharacterLoadedResource> LoadResources(figures::ComposerPtr composer, CharacterPtr data,
                                                             bool useIcon);

  ControllerPtr CreateController(const DeckPtr& deck) const;
  // Builds the state machine, and adds a core made of `parts` to the controller.
  void AddCharacter(BattleCharacterController& controller, CharacterParts parts, const CharacterLoadedResource& loaded,
                    StateCreator states, SpecialMonsterPresenter* specialMonsters) const;

 private:
  StageEffectInteractor& stageEffect;
  CharacterOptions options;
  engine::CameraBrain* cameraBrain;
};

}  // namespace battle
