#include "world/referee/player_orders.h"

#include "realtime/events/data_packers.h"
#include "realtime/messages/progress_messages.h"
#include "world/referee/roster.h"

namespace world {
namespace {

using realtime::EvCode;

// Orders that only a player gives. Clients also send modes by themselves when a battle starts.
bool ShowsPresence(EvCode code) {
  using enum EvCode;
  return code == SkillInput || code == SwitchInput || code == PotionInput || code == TargetInput;
}

void ChangePotionSetting(messages::PotionSetting& setting, const messages::PotionSettingInput& input) {
  if (input.type == messages::PotionSettingType::HpAuto) setting.isAuto = input.value != 0;
  if (input.type == messages::PotionSettingType::HpRank) setting.rank = input.value;
}

// Choosing the current target again clears it.
EventResult ChooseTarget(const Fight& fight, FightingDeck& deck, int16_t targetId) {
  const auto* target = fight.Find(targetId);
  if (!target) return EventResult::Done;
  auto& chosen = target->IsAlly() == deck.IsAlly() ? deck.allyTarget : deck.enemyTarget;
  chosen = chosen == target->id ? int16_t{0} : target->id;
  return EventResult::Echoed;
}

}  // namespace

EventResult FollowOrder(Battle& battle, FightingDeck& deck, EvCode code, const realtime::Content& content) {
  using enum EventResult;
  using Packer = realtime::SkillDataPacker;
  auto& fight = *battle.fight;
  const bool isFighting = battle.phase == Battle::Phase::Fighting;
  if (ShowsPresence(code)) deck.hasOrders = true;
  switch (code) {
    case EvCode::SkillInput:
    case EvCode::SwitchInput: {
      const auto packed = ContentAs<int64_t>(content);
      messages::SkillInputResponse answer{Packer::UnpackIndex(packed), Packer::UnpackSkillId(packed),
                                          messages::SkillInputResult::Failed};
      const auto order = code == EvCode::SkillInput ? &Fight::OrderSkill : &Fight::OrderSwitch;
      if (isFighting) answer.result = (fight.*order)(deck, answer.index, answer.skillId);
      battle.Tell(code, answer, deck.actorNr);
      return Done;
    }
    case EvCode::PotionInput:
      if (!isFighting || !fight.DrinkPotion(deck)) battle.Tell(code, false, deck.actorNr);
      return Done;
    case EvCode::SkillMoveEndInput:
    case EvCode::SkillReturnEndInput: {
      const auto step = code == EvCode::SkillMoveEndInput ? Turn::Step::Approach : Turn::Step::Return;
      if (deck.actorNr == battle.room.State().masterClientId) fight.EndStep(ContentAs<int16_t>(content), step);
      return Done;
    }
    case EvCode::BattleProfile:
      if (const auto* asked = fight.Find(ContentAs<int16_t>(content)))
        battle.Tell(code, ProfileOf(*asked), deck.actorNr);
      return Done;
    case EvCode::TargetInput:
      return ChooseTarget(fight, deck, ContentAs<int16_t>(content));
    case EvCode::AutoModeInput:
      deck.autoMode = ContentAs<messages::AutoMode>(content);
      return Echoed;
    case EvCode::PotionSettingInput:
      ChangePotionSetting(deck.potionSetting, *ContentAs<messages::PotionSettingInput>(content));
      return Echoed;
    default:
      return Unknown;
  }
}

}  // namespace world
