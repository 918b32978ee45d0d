/*
 * Stands the team's characters on the arena's ground. Each member loads in a task of its own, and
 * the finished controller goes into the list of characters. A change of team first drops the tasks
 * and the characters of the team before. Whether the models are active is remembered apart from
 * them, so a late character agrees with those already standing.
 */
#include "features/dungeons/arena/screen/dungeon_arena_character_view.h"

#include "app/settings/game_graphics.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/log.h"
#include "engine/random/random.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "figures/data/prefab.h"
#include "figures/effects/effect.h"

namespace dungeons {

void DungeonArenaCharacterView::Created() {
  engine::RegisterComponents<engine::Light>();
  // This starts the loading of the effects; each Load waits for it before it builds a character.
  figures::Effect::Instance().LoadRequestBattleCommon();
  if (const auto prefab = figures::LoadPrefab("Arena/Stage")) {
    engine::SceneObject& ground = engine::InstantiateChild(*prefab, Object());
    ground.Add<app::GameGraphics>().Configure(ground, false);
  }
}

// Both lists must go together: a load left running would append a character of the old team to the
// emptied list.
void DungeonArenaCharacterView::Clear() {
  loads.Clear();
  characters.clear();
}

void DungeonArenaCharacterView::ChangeCharacter(const DungeonArenaTeam& team) {
  Clear();
  for (size_t line = 0; line < team.lines.size(); ++line) {
    if (const auto& member = team.lines[line]) loads << Load(*member, listPosition[line].Get()).Owned();
  }
}

void DungeonArenaCharacterView::SetActiveCharacters(bool value) {
  isActive = value;
  for (const auto& character : characters) character->SetActiveModel(isActive);
}

// The parameters are taken by value, since the coroutine goes on after ChangeCharacter has
// returned and its team may be gone.
engine::Task<> DungeonArenaCharacterView::Load(DungeonArenaTeam::Member member,
                                               engine::Weak<engine::SceneObject> place) {
  using common::MenuCharacterController;
  try {
    co_await figures::Effect::Instance().WaitLoad();
    const auto& weapon = member.weapon;
    auto loaded = co_await common::MenuCharacterCreator::LoadCharacterAsync(
        std::make_shared<figures::AvatarComposer>(member.avatar, weapon.type, weapon.timelineType), place);
    const figures::WeaponEffectRequest glow{
        .weaponType = weapon.type, .level = weapon.effectLevel, .useWeaponEffectType = weapon.useWeaponEffectType};
    // The list holds pointers, so this reference survives the wait below even if other loads make
    // the vector grow meanwhile.
    auto& character = *characters.emplace_back(
        std::make_unique<MenuCharacterController>(std::move(loaded), MenuCharacterController::Options{.weapon = glow}));
    character.SetActiveModel(isActive);
    character.SetTimeScale(engine::SharedRandom().Range(0.9f, 1.1f));  // so that they don't move in step
    co_await engine::NextFrame();
    const auto entry = figures::StateName(figures::CharacterState::Entry);
    // Forcing a state that the character lacks is avoided; such a character stays in the state it
    // has.
    if (character.StateMachine().HasState(entry)) character.StateMachine().ChangeStateForce(entry);
  } catch (const engine::Cancelled&) {
    // Caught ahead of the general case, so that a load dropped with its team isn't logged as a
    // missing character.
    throw;
  } catch (const std::exception& error) {
    engine::LogError(engine::Format("The arena's team lacks a character: {0}", error.what()));
  }
}

}  // namespace dungeons
