/*
 * Creates the characters of a deck and registers their controller. Each public function describes
 * its kind of deck in a Recipe and passes it to Build, which loads the files, adds one model per
 * character and returns a hidden controller. The caller then decides on visibility and adds the
 * controller to the supplier, so a deck whose loading fails is never registered. The slot is
 * looked up after loading, with the area of the wave that is current by then. The tasks use `this`
 * until they end, so the flow must outlive them.
 */
#include "features/battle/characters/creation/character_create_flow.h"

#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/creation/special_monster_presenter.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "figures/models/character_model_utility.h"

namespace battle {

using engine::Task;

Task<> CharacterCreateFlow::CreateAllyAsync(DeckPtr deck, ComposerFactory composers) {
  const auto slot = [this, index = deck->Index()](int area) { return arrangement.GetModelSlot(area, true, index); };
  const ControllerPtr ally = co_await Build(deck, composers, {.slot = slot, .useIcon = true});
  ally->ShowModel(ModelHideType::Create);
  supplier.Add(ally);
}

Task<> CharacterCreateFlow::CreateGimickAsync(DeckPtr deck, ComposerFactory composers) {
  const auto slot = [this, index = deck->Index()](int area) { return arrangement.GetGimmickSlot(area, index); };
  const ControllerPtr gimick = co_await Build(deck, composers, {.slot = slot});
  gimick->ShowModel(ModelHideType::Create);
  supplier.Add(gimick);
}

Task<> CharacterCreateFlow::CreateEnemyAsync(DeckPtr deck, ComposerFactory composers, bool isArena) {
  // The number of decks already in the team is the new index: with two present, the enemy gets
  // index 2. The supplier grows only after Build, so overlapping calls would read the same number
  // and share a slot.
  const auto index = static_cast<int>(supplier.GetTeam(TeamData::IdToTeamNo(deck->id)).Decks().size());
  const auto slot = [this, index](int area) { return arrangement.GetModelSlot(area, false, index); };
  const ControllerPtr enemy = co_await Build(deck, composers,
                                             {.slot = slot,
                                              .isAllySide = false,
                                              .useIcon = isArena,
                                              .states = States::Monster,
                                              .specialMonsters = &specialMonsters});
  supplier.Add(enemy);
  // Needs the components of the finished model, so it can't come before Build.
  specialMonsters.AddSpecialMonster(*enemy);
}

Task<> CharacterCreateFlow::CreateAsync(DeckPtr deck, ComposerFactory composers, bool isAlly, bool active) {
  const auto slot = [this, isAlly, index = deck->Index()](int area) {
    return arrangement.GetModelSlot(area, isAlly, index);
  };
  // Either side can consist of avatars or monsters here, so the kind of states is taken from each
  // character's data. `specialMonsters` stays null, and these decks take no part in carrying.
  const ControllerPtr controller = co_await Build(
      deck, composers, {.slot = slot, .isAllySide = isAlly, .useIcon = isAlly, .states = States::BySource});
  controller->SetVisibleModel(active, ModelHideType::Create);
  supplier.Add(controller);
}

// Loads everything before it creates the first model, so that the player never sees an incomplete deck. The result is
// hidden.
Task<ControllerPtr> CharacterCreateFlow::Build(DeckPtr deck, ComposerFactory composers, Recipe recipe) const {
  // All tasks are made before the first is awaited. The results are collected in the order of the
  // deck, whichever load ends first, so `loaded[place]` belongs to `characters[place]`.
  std::vector<Task<CharacterLoadedResource>> loads;
  for (size_t place = 0; place < deck->characters.size(); ++place) {
    const CharacterPtr& data = deck->characters[place];
    loads.push_back(BattleCharacterCreator::LoadResources(composers(place, *data), data, recipe.useIcon));
  }
  std::vector<CharacterLoadedResource> loaded;
  for (const auto& load : loads) loaded.push_back(co_await load);

  // Nothing has been created in the scene up to here, so a failed load needs no cleanup of models.
  const ControllerPtr controller = creator.CreateController(deck);
  for (size_t place = 0; place < loaded.size(); ++place)
    AddModel(*controller, deck->characters[place], loaded[place], recipe);
  controller->Initialize();
  controller->SetWeaponEffect();
  controller->HideModel(ModelHideType::Create);
  // Moves the resources into the disposer, which keeps their loaders, and so the cached assets,
  // until the models are disposed of. `loaded` is empty afterwards, so this must follow AddModel.
  controller->GetModelDisposer() << [loaded = std::move(loaded)]() mutable { loaded.clear(); };
  co_return controller;
}

void CharacterCreateFlow::AddModel(BattleCharacterController& controller, const CharacterPtr& data,
                                   const CharacterLoadedResource& loaded, const Recipe& recipe) const {
  const int area = field.CurrentWave().positionNo;
  // The slot depends on the area and the index of the deck, not on the character, so all
  // characters of a deck share one parent and position.
  const CharacterArrangement::Slot slot = recipe.slot(area);
  slot.parent.Transform().SetPosition(slot.position);
  slot.parent.Transform().SetLocalScale(glm::vec3(data->characterScale));
  engine::SceneObject& model = loaded.modelCreator->Create(&slot.parent);
  figures::CharacterModelUtility::Setup(model, slot.angles, data->types.damageTargetPositionType, false);

  // An ally's area takes no area number. It uses the points of the last SetContactPosition call,
  // which must therefore fit the current wave.
  auto contactArea =
      recipe.isAllySide ? arrangement.CreateAllyContactArea(model) : arrangement.CreateEnemyContactArea(area, model);
  // Only BySource looks at the data. With Human or Monster the recipe decides for the whole deck,
  // whatever the data says.
  const bool isMonster = recipe.states == States::BySource ? data->IsMonster() : recipe.states == States::Monster;
  creator.AddCharacter(controller,
                       {.data = data,
                        .model = model,
                        .stateMachine = nullptr,
                        .contactArea = std::move(contactArea),
                        .icon = loaded.icon},
                       loaded, StateCreator(data, isMonster ? StateCreator::Kind::Monster : StateCreator::Kind::Human),
                       recipe.specialMonsters);
}

}  // namespace battle
