/*
 * Keeps the controllers of a battle in one list and finds them by deck id with a linear search.
 * Add checks the controller, joins its deck to the team that its id belongs to, stores it and only
 * then tells the subscribers. Remove undoes the team entry and the list entry, tells the
 * subscribers and releases the controller last. The cut-in methods hide and show models through
 * the SkillCutin reason only.
 */
#include "features/battle/characters/character_supplier.h"

#include <algorithm>

#include "engine/text/format.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/state/rules/battle_field_data.h"

namespace battle {

using engine::Format;

// Runs before Add changes anything, so a refused controller leaves teams, list and log as they
// were. The two player checks don't apply to other decks.
void CharacterSupplier::CheckCanAdd(const BattleCharacterController& controller) const {
  const int16_t id = controller.GetId();
  if (ExistsCharacterController(id)) throw engine::ArgumentError(Format("{0} is already added.", id), "controller");
  if (!controller.Deck()->IsPlayer()) return;
  if (playerController) throw engine::InvalidOperation("Player already set.");
  if (id != playerCharacterId)
    throw engine::InvalidOperation(Format("Player id does not match {0} != {1}.", playerCharacterId, id));
}

// The streams emit after all fields are set, so a subscriber can already look up the new
// controller. For the player, added emits before playerAdded.
void CharacterSupplier::Add(const ControllerPtr& controller) {
  CheckCanAdd(*controller);
  const DeckPtr& deck = controller->Deck();
  GetTeam(TeamData::IdToTeamNo(deck->id)).Join(deck);
  controllers.push_back(controller);
  isRemovedById[deck->id] = false;
  if (deck->IsPlayer()) playerController = controller;

  added.OnNext(controller);
  if (deck->IsPlayer()) playerAdded.OnNext(controller);
}

bool CharacterSupplier::Remove(int16_t id) {
  // This copy keeps the controller alive after it is erased from the list, since removed and
  // Release still need it.
  const ControllerPtr controller = GetCharacterController(id, true);
  isRemovedById[id] = true;
  if (!GetTeam(TeamData::IdToTeamNo(id)).Leave(*controller->Deck())) return false;

  std::erase(controllers, controller);
  // Emits before Release, so subscribers still get a controller with its model.
  removed.OnNext(controller);
  controller->Release();
  return true;
}

void CharacterSupplier::ReleaseAll() {
  // CharacterControllers returns a copy, so the loop stays valid even if a release changes the
  // list.
  for (const ControllerPtr& controller : CharacterControllers()) controller->Release();
}

ControllerPtr CharacterSupplier::GetCharacterController(int16_t id, bool throwIfNotExist) const {
  const auto found = std::ranges::find(controllers, id, &BattleCharacterController::GetId);
  if (found != controllers.end()) return *found;
  if (throwIfNotExist) throw engine::ArgumentError(Format("{0} does not exists.", id), "id");
  return nullptr;
}

// Throws if a deck of the team has no controller, so the result holds no null pointers.
std::vector<ControllerPtr> CharacterSupplier::GetControllersOf(const TeamData& team) const {
  std::vector<ControllerPtr> members;
  for (const DeckPtr& deck : team.Decks()) members.push_back(GetCharacterController(deck->id, true));
  return members;
}

std::vector<ControllerPtr> CharacterSupplier::GetGimickCharacters() const {
  return GetControllersOf(field.GimickTeam());
}

TeamData& CharacterSupplier::GetTeam(int number) const { return field.GetTeam(number); }

// Tells three cases apart: an id that was never added, one that was added and not removed, and one
// whose removal was called for.
std::string CharacterSupplier::GetLog(int16_t id) const {
  const auto found = isRemovedById.find(id);
  if (found == isRemovedById.end()) return Format("log not found. id:{0}", id);
  return Format("id:{0}, removed:{1}", id, found->second);
}

// An id without a controller is ignored.
void CharacterSupplier::HideForCutin(int16_t deckId) {
  if (const ControllerPtr controller = GetCharacterController(deckId)) controller->HideModel(ModelHideType::SkillCutin);
}

void CharacterSupplier::ShowAllAfterCutin() {
  for (const ControllerPtr& controller : controllers) controller->ShowModel(ModelHideType::SkillCutin);
}

}  // namespace battle
