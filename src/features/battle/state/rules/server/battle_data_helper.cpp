/*
 * Writes the server's view of a running battle over the deck's local state. ResumePotions sets the
 * potion counts and the HP setting, while ResumeCommands resets each character's commands and then
 * applies what the server reports. Both change existing objects in place, so the deck must have
 * been created before.
 */
#include "features/battle/state/rules/server/battle_data_helper.h"

#include "engine/log.h"
#include "engine/text/format.h"

namespace battle {
namespace {

namespace messages = realtime::messages;
using engine::Format;
using engine::LogWarning;

void ResumeCoolTimes(const BattleDeckData& deck, const messages::CharacterResponse& response) {
  const auto character = deck.TryFindCharacter(response.index);
  if (!character) return LogWarning(Format("Can't resume character {0} of deck {1}.", response.index, deck.id));
  for (const auto& skill : response.activeSkills) {
    if (auto* const command = character->FindSkillCommand(static_cast<int>(skill.id))) {
      // The server sends the remaining time, but Cool takes the elapsed one: with 4 of 10 s
      // remaining, 6 s have elapsed and the progress is 0.6.
      command->Cool(skill.coolTime, skill.coolTime - skill.remainCoolTime);
    } else {
      LogWarning(Format("Can't resume skill {0} of deck {1}.", skill.id, deck.id));
    }
  }
}

void ResumePotionCommand(BattleDeckData& deck, const messages::PotionCommandResumeResponse& entry) {
  const auto type = static_cast<PotionType>(entry.type);
  auto* const command = deck.FindPotionCommand(type);
  if (!command) return LogWarning(Format("Invalid command potion type. type:{0}.", engine::EnumName(type)));
  // The entry has no total time, so it comes from the current potion. Current() depends on the
  // counts and the rank, so it reflects the server's values only if ResumePotions ran before. For
  // the empty potion the total is 0, which counts as completed.
  const float coolTime = command->Current().data.coolTime;
  command->Cool(coolTime, coolTime - entry.remainCoolTime);
}

void ResumeSwitch(BattleCharacterData& character, const messages::SwitchCommandResumeResponse& resume) {
  auto& state = character.switchCommand.state;
  // Only the character with the reserved switch gets Execute. Any other that still has it goes
  // back to Ready, while Disabled stays as it is.
  if (resume.isReserve && resume.deckIndex == character.deckIndex) {
    state = CommandState::Execute;
  } else if (state == CommandState::Execute) {
    state = CommandState::Ready;
  }
}

}  // namespace

void BattleDataHelper::ResumePotions(BattleDeckData& deck, const messages::DeckResponse& response) {
  for (const auto& entry : response.potions) {
    if (auto* const potion = deck.FindPotion(entry.id)) {
      potion->num = entry.num;
    } else {
      LogWarning(Format("Can't resume potion {0} of deck {1}.", entry.id, deck.id));
    }
  }
  if (auto* const command = deck.FindPotionCommand(PotionType::Hp)) {
    command->package.ChangeRank(response.hpPotionSetting.rank);
    command->package.ChangeAuto(response.hpPotionSetting.isAuto);
  }
}

void BattleDataHelper::ResumeCommands(BattleDeckData& deck,
                                      const std::vector<messages::CharacterResponse>& characterResponses,
                                      const messages::BattleResumeResponse& resume) {
  for (const auto& response : characterResponses) ResumeCoolTimes(deck, response);
  for (const auto& character : deck.characters) {
    // Also sets the reserve numbers of the listed skills to 0, so no button keeps an old position.
    character->reserveCommandList.Clear();
    // Enables the skills, because the client may have missed the end of a cast, without which they would stay disabled.
    for (auto& command : character->commandDataSkills) command.SetStateUnlessDisabled(CommandState::Ready);
    character->SetSealedNumbers({});
    ResumeSwitch(*character, resume.switchCommandResume);
  }
  // Must follow the loop, which passes an empty list to every character and would otherwise wipe
  // these numbers. The server's list concerns the active character only.
  deck.ActiveCharacter().SetSealedNumbers(resume.skillCommandResume.sealNumbers);
  for (const auto& entry : resume.potionCommandResumes) ResumePotionCommand(deck, entry);
}

}  // namespace battle
