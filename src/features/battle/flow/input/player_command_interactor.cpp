/*
 * Turns the presenter's taps into events for the server and applies the answers to the deck. The
 * constructor wires both directions, and one event code carries a request out and its answer back.
 * Sending changes no command state, so a refused request leaves nothing to undo. The handlers
 * reach the deck through the base class, which throws until the deck has arrived.
 */
#include "features/battle/flow/input/player_command_interactor.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/battle/flow/input/battle_sounds.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "realtime/events/data_packers.h"
#include "realtime/events/message_text.h"

namespace battle {
namespace {

using realtime::EvCode;
using realtime::messages::SkillInputResponse;
using realtime::messages::SkillInputResult;

void PublishInput(EvCode code, const char* kind, const InputSkill& input) {
  if (realtime::RaiseEvent::SendSelf(code, realtime::SkillDataPacker::Pack(input.deckIndex, input.skillId))) return;
  engine::LogError(
      engine::Format("Failed to Publish {0}. deckIndex:{1}, skillId:{2}.", kind, input.deckIndex, input.skillId));
}

void PublishPotion(PotionType type) {
  // The potion sounds as soon as it is sent, while skills and switches sound only with the
  // server's answer.
  if (realtime::RaiseEvent::SendSelf(EvCode::PotionInput, static_cast<uint8_t>(type)))
    return PlaySound(InputSound::Potion);
  engine::LogError(engine::Format("Failed to Publish potion. type:{0}.", engine::EnumName(type)));
}

}  // namespace

PlayerCommandInteractor::PlayerCommandInteractor(const rx::Observable<DeckPtr>& characterSupply,
                                                 IPlayerCommandPresenter& presenter)
    : CharacterCommandInteractor(characterSupply), presenter(presenter) {
  subscriptions << presenter.ObserveSkill().Subscribe(
      [](const InputSkill& input) { PublishInput(EvCode::SkillInput, "skill", input); });
  subscriptions << presenter.ObserveSwitch().Subscribe(
      [](const InputSkill& input) { PublishInput(EvCode::SwitchInput, "switch", input); });
  subscriptions << presenter.ObservePotion().Subscribe(&PublishPotion);

  subscriptions << ObserveBattleEvent<SkillInputResponse>(EvCode::SkillInput).Subscribe([this](const auto& answer) {
    OnReceiveSkill(*answer);
  });
  subscriptions << ObserveBattleEvent<SkillInputResponse>(EvCode::SwitchInput).Subscribe([this](const auto& answer) {
    OnReceiveSwitch(*answer);
  });
  // An accepted potion needs nothing more here, because its sound was already played when it was
  // sent.
  subscriptions << ObserveBattleEvent<bool>(EvCode::PotionInput).Subscribe([this](bool accepted) {
    if (!accepted) OnPotionRefused();
  });
}

void PlayerCommandInteractor::OnReceiveSkill(const SkillInputResponse& answer) {
  auto& character = Deck("Player not initialized.").FindCharacter(answer.index);
  auto* const skill = character.FindSkillCommand(answer.skillId);
  // Must come before the switch, because its cases dereference `skill`.
  if (!skill) return engine::LogWarning("The character has no such skill. " + realtime::ToText(answer));
  switch (answer.result) {
    case SkillInputResult::Succeeded:
      PlaySound(InputSound::Skill);
      // A command in a state other than Ready keeps that state, though the sound is still played.
      if (skill->state == CommandState::Ready) skill->state = CommandState::Execute;
      return;
    case SkillInputResult::Reserved:
      PlaySound(InputSound::Skill);
      // The command's state stays as it is. A later Canceled answer takes the skill out of this
      // list again.
      return character.reserveCommandList.Add(*skill);
    case SkillInputResult::Canceled:
      return character.reserveCommandList.Remove(*skill);
    case SkillInputResult::MpShortage:
      return presenter.ShowCancelMessage(app::Term("Battle/MPEmptyMessage"));
    case SkillInputResult::NotExistTarget:
      return presenter.ShowCancelMessage(app::Term("Battle/NotExistTargetMessage"));
    case SkillInputResult::Failed:
      // The other cases return, so the warning below is reached only by Failed or by a value
      // without a case.
      break;
  }
  engine::LogWarning(realtime::ToText(answer));
}

void PlayerCommandInteractor::OnPotionRefused() {
  engine::LogWarning("Failed to item input.");
  const auto& hp = Deck("Player not initialized.").ActiveCharacter().hp;
  // The answer is a bare bool, so the reason is derived from the server's HP value: 500 of 500
  // shows the message for full HP, 499 of 500 the general refusal.
  const bool isFull = hp.ServerValue() >= hp.Max();
  presenter.ShowCancelMessage(app::Term(isFull ? "Battle/PotionFullHpMessage" : "Battle/PotionRefusedMessage"));
}

void PlayerCommandInteractor::OnReceiveSwitch(const SkillInputResponse& answer) {
  const auto& playerDeck = Deck("Player not initialized.");
  if (answer.result == SkillInputResult::Failed) return engine::LogWarning(realtime::ToText(answer));
  // Failed is an ordinary refusal and was only a warning. Other results, such as MpShortage, do
  // not belong to a switch and are logged as errors.
  if (answer.result != SkillInputResult::Succeeded && answer.result != SkillInputResult::Reserved) {
    return engine::LogError(realtime::ToText(answer));
  }
  PlaySound(InputSound::Switch);
  playerDeck.FindCharacter(answer.index).switchCommand.state = CommandState::Execute;
  // The command above belongs to the character named in the answer, but the reservations dropped
  // here are those of the character who is active at this moment.
  playerDeck.ActiveCharacter().reserveCommandList.Clear();
}

}  // namespace battle
