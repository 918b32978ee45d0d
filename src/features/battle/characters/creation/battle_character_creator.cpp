/*
 * Turns a character of a deck into a core that its controller can play. The steps run in a fixed
 * order: a composer is chosen from the response, its loaders fetch the model and the timeline
 * states, and a state machine is built on the created model and bound to its tracks. The core is
 * handed to the controller last, so a failure before that leaves the controller without a
 * half-built character. The loading steps are static and use no stage. The creator itself only
 * holds what all characters share.
 */
#include "features/battle/characters/creation/battle_character_creator.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/camera/virtual_camera.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/timeline/timeline_player.h"
#include "features/battle/characters/enemy_battle_character_controller.h"
#include "figures/avatars/avatar_equipment.h"
#include "realtime/messages/deck_response.h"
#include "realtime/service/room_operations.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace battle {
namespace {

using engine::Task;
using figures::StateMachineHelper;

// Normal attacks belong to the base states.
std::vector<std::string> StatesToLoad(const BattleCharacterData& data) {
  // Several skills can share a state, and each name is kept once, in order of first use. Skills
  // with the states A (normal), B, B and C give {B, C}. The linear search is enough for such short
  // lists.
  std::vector<std::string> names;
  for (const SkillData& skill : data.skills) {
    if (!skill.normal && std::ranges::find(names, skill.stateName) == names.end()) names.push_back(skill.stateName);
  }
  return names;
}

// Keeps the player's place in the room, so that the title screen can resume the battle.
Task<> AbandonEntry() {
  // Leaving isn't awaited, so the dialog doesn't depend on the reply of the room. The exception at
  // the end stops the callers, which would otherwise go on with a model that never loaded.
  realtime::RoomLeave::Leave(true).Forget();
  co_await ui::Inform(app::Term("Battle/FailedToEntry"));
  scene::SoftReset::Exec();
  throw engine::Cancelled();
}

Task<> WaitForModel(figures::ModelLoaderPtr loader) {
  // A cancellation passes through unchanged and shows no dialog. Other standard exceptions are
  // logged and lead to AbandonEntry, which is called after the handlers because C++ forbids
  // `co_await` inside a catch block.
  try {
    co_await loader->WaitLoad();
    co_return;
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const std::exception&) {
    engine::LogException(std::current_exception());
  }
  co_await AbandonEntry();
}

}  // namespace

figures::ComposerPtr BattleCharacterCreator::CreateComposer(const realtime::messages::CharacterResponse& response,
                                                            const WeaponData& weapon) {
  // Whatever is neither an NPC nor a monster counts as an avatar. Only avatars use `weapon`; the
  // other two are found by `dataId` alone.
  if (response.IsNpc()) return figures::CharacterComposerFactory::CreateFromNpcId(response.dataId);
  if (response.IsMonster()) return figures::CharacterComposerFactory::CreateFromMonsterId(response.dataId);
  return std::make_shared<figures::AvatarComposer>(figures::AvatarEquipment::CreateFromBattleAvatar(response.avatar),
                                                   weapon.type, weapon.timelineType, weapon.iconId);
}

ComposerFactory BattleCharacterCreator::ComposersOf(const realtime::messages::DeckResponse& deck) {
  // The lambda holds its own copy of the list, so it can be called after `deck` is gone. `at`
  // throws if the place is outside the list.
  return [characters = deck.characters](size_t place, const BattleCharacterData& data) {
    return CreateComposer(characters.at(place), data.weapon);
  };
}

// Requests all loaders before the first wait, so that no file has to wait for another to be
// requested. `composer` and `data` are taken by value because a coroutine must keep them alive
// while it is suspended. Only a failed model leads to the dialog; an error from another loader
// goes to the caller.
Task<CharacterLoadedResource> BattleCharacterCreator::LoadResources(figures::ComposerPtr composer, CharacterPtr data,
                                                                    bool useIcon) {
  const auto model = composer->LoadModel();
  const auto base = composer->LoadBaseState();
  const auto unique = composer->LoadBaseStateUnique();
  const auto skills = composer->LoadSkillStates(StatesToLoad(*data));
  // A human whose `iconId` is 0 has no icon, while a monster is always asked for one. Without an
  // icon the loader stays null, and so does `loaded.icon`.
  const bool hasIcon = data->IsMonster() || data->weapon.iconId != 0;
  const auto icon = useIcon && hasIcon ? composer->LoadIcon() : nullptr;
  CharacterLoadedResource loaded;
  loaded.modelCreator = model;
  loaded.loaders = {model, base, unique, icon};

  co_await WaitForModel(model);
  co_await base->WaitLoad();
  base->Create();
  // A composer may have no unique states. The merge then gets null and works from the base states.
  if (unique) co_await unique->WaitLoad();
  loaded.baseAssets = figures::MergeBaseState::Merge(*base, unique.get());
  for (const auto& skill : skills) {
    co_await skill->WaitLoad();
    skill->Create();
    loaded.skillAssets.insert(skill->States().begin(), skill->States().end());
    loaded.loaders.push_back(skill);
  }
  if (icon) loaded.icon = co_await icon->WaitLoad();
  co_return loaded;
}

ControllerPtr BattleCharacterCreator::CreateController(const DeckPtr& deck) const {
  // The flags of the deck decide, not the side on which it is placed. Every deck without either
  // flag gets the entrance, drops and hiding of an enemy.
  if (deck->types.isGimick || deck->types.isAllyMember)
    return std::make_shared<BattleCharacterController>(deck, options);
  return std::make_shared<EnemyBattleCharacterController>(deck, options);
}

void BattleCharacterCreator::AddCharacter(BattleCharacterController& controller, CharacterParts parts,
                                          const CharacterLoadedResource& loaded, StateCreator states,
                                          SpecialMonsterPresenter* specialMonsters) const {
  // Both are taken out first because `parts` is moved into the core below, and the handler still
  // needs them.
  const CharacterPtr data = parts.data;
  engine::SceneObject& model = parts.model;
  try {
    auto& director = model.Add<engine::TimelinePlayer>();
    parts.stateMachine = StateMachineHelper::CreateWithSkill(states, director, loaded.baseAssets, loaded.skillAssets,
                                                             data->GetSkillStateNames());
    auto* const cutscene = model.Get<figures::CharacterComponentReference>()->GetCutsceneCameraAnimator();
    StateMachineHelper::BindTracks(director, cutscene, model, loaded.baseAssets, cameraBrain);
    StateMachineHelper::BindTracks(director, cutscene, model, loaded.skillAssets, cameraBrain);
    controller.AddCharacter(
        std::make_unique<BattleCharacterCore>(controller, std::move(parts), stageEffect, specialMonsters));
  } catch (const std::exception& error) {
    engine::LogError(engine::Format("Catched exception name:{0}, id:{1}, deckIndex:{2}.\n{3}", data->characterName,
                                    data->id, int{data->deckIndex}, std::string(error.what())));
    // The model is already in the scene, so it would stay there without an owner. The error is
    // passed on after the cleanup.
    model.Destroy();
    throw;
  }
}

}  // namespace battle
