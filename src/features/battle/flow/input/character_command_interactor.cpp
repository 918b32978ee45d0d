#include "features/battle/flow/input/character_command_interactor.h"

#include "engine/errors.h"

namespace battle {
namespace {

void DisableSkills(BattleCharacterData& character) {
  for (auto& skill : character.commandDataSkills) skill.state = CommandState::Disabled;
}

void SetAllGuard(BattleCharacterData& character, bool isGuarding) {
  if (character.IsInactivityOnServer()) return;
  if (isGuarding) return DisableSkills(character);
  character.EnableSkills();
}

void SetSealAilment(BattleCharacterData& character, bool isSealed) {
  for (auto& skill : character.commandDataSkills) {
    if (isSealed) {
      skill.Seal(SealFlag::T1);
    } else {
      skill.sealFlag.Clear();
    }
  }
  if (!isSealed) character.EnableSkills();
}

void CoolDown(CommandData& command, float dt) {
  if (!command.coolTime.IsCompleted()) command.UpdateCoolTime(dt);
}

}  // namespace

CharacterCommandInteractor::CharacterCommandInteractor(const rx::Observable<DeckPtr>& characterSupply) {
  statusSubscriptions << characterSupply.First().Subscribe([this](const DeckPtr& supplied) {
    if (!supplied) throw engine::ArgumentNull("deck");
    deck = supplied;
    for (const auto& character : deck->characters) Bind(*character);
  });
}

void CharacterCommandInteractor::Bind(BattleCharacterData& character) {
  using Is = proto::StatusAilment;
  const auto& ailment = character.ailment;
  statusSubscriptions << ailment.ObserveToggleInactivity().Subscribe(
      [this, &character](bool isInactive) { SetInactive(character, isInactive); });
  for (const Ailment halting : {Is::Stone, Is::TimedStone, Is::Frozen}) {
    statusSubscriptions << ailment.ObserveAdd(halting).Subscribe(
        [&character](rx::Unit) { character.reserveCommandList.Clear(); });
  }
  statusSubscriptions << ailment.ObserveToggle(Is::AllGuard).Subscribe([&character](bool on) {
    SetAllGuard(character, on);
  });
  statusSubscriptions << ailment.ObserveToggle(Is::Seal).Subscribe(
      [&character](bool on) { SetSealAilment(character, on); });
}

void CharacterCommandInteractor::SetInactive(BattleCharacterData& character, bool isInactive) {
  for (auto& potion : deck->commandDataPotions)
    potion.state = isInactive ? CommandState::Disabled : CommandState::Ready;
  if (isInactive) {
    DisableSkills(character);
    character.switchCommand.state = CommandState::Disabled;
    return;
  }
  character.EnableSkills();
  if (character.CanSwitchEnable()) character.switchCommand.state = CommandState::Ready;
}

void CharacterCommandInteractor::Update(float dt) {
  for (const auto& character : Deck().characters) {
    for (auto& skill : character->commandDataSkills) CoolDown(skill, dt);
  }
  for (auto& potion : Deck().commandDataPotions) CoolDown(potion, dt);
}

void CharacterCommandInteractor::Reset() {
  for (const auto& character : Deck().characters) {
    for (auto& skill : character->commandDataSkills) skill.SetStateUnlessDisabled(CommandState::Ready);
    if (character->switchCommand.state != CommandState::Execute) continue;
    character->switchCommand.state = CommandState::Ready;
    character->reserveCommandList.Clear();
  }
}

BattleDeckData& CharacterCommandInteractor::Deck(const char* errorWithoutDeck) const {
  if (!deck) throw engine::InvalidOperation(errorWithoutDeck);
  return *deck;
}

}  // namespace battle
