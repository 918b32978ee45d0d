// Turns a deck into a registered controller with its models, at its place in the current wave's area.
//
//   co_await flow.CreateAllyAsync(deck, BattleCharacterCreator::ComposersOf(response));

#pragma once

#include "features/battle/characters/creation/battle_character_creator.h"
#include "features/battle/characters/creation/character_arrangement.h"

namespace battle {

class BattleFieldData;
class CharacterSupplier;

class CharacterCreateFlow {
 public:
  CharacterCreateFlow(const BattleCharacterCreator& creator, const CharacterArrangement& arrangement,
                      CharacterSupplier& supplier, const BattleFieldData& field,
                      SpecialMonsterPresenter& specialMonsters)
      : creator(creator),
        arrangement(arrangement),
        supplier(supplier),
        field(field),
        specialMonsters(specialMonsters) {}

  engine::Task<> CreateAllyAsync(DeckPtr deck, ComposerFactory composers);
  engine::Task<> CreateGimickAsync(DeckPtr deck, ComposerFactory composers);
  // Places the enemy in the next free slot of its team, so await each call before the next. The enemy stays hidden
  // (ModelHideType::Create).
  engine::Task<> CreateEnemyAsync(DeckPtr deck, ComposerFactory composers, bool isArena);
  // Creates a deck of either side in a guild war, or one that joins a running battle. It is hidden unless `active`.
  engine::Task<> CreateAsync(DeckPtr deck, ComposerFactory composers, bool isAlly, bool active);

 private:
  enum class States { Human, Monster, BySource };
  struct Recipe {
    std::function<CharacterArrangement::Slot(int positionIndex)> slot;
    bool isAllySide = true;
    bool useIcon = false;
    States states = States::Human;
    SpecialMonsterPresenter* specialMonsters = nullptr;
  };

  engine::Task<ControllerPtr> Build(DeckPtr deck, ComposerFactory composers, Recipe recipe) const;
  void AddModel(BattleCharacterController& controller, const CharacterPtr& data, const CharacterLoadedResource& loaded,
                const Recipe& recipe) const;

  const BattleCharacterCreator& creator;
  const CharacterArrangement& arrangement;
  CharacterSupplier& supplier;
  const BattleFieldData& field;
  SpecialMonsterPresenter& specialMonsters;
};

}  // namespace battle
