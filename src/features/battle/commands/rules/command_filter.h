// Which presses are worth sending. The server decides, but what can't succeed is rejected on the spot.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

bool CanRequestSkill(const BattleDeckData& deck, const CommandDataSkill& skill);
bool CanRequestSwitch(const BattleDeckData& deck, const InputSkillCommand& press);

}  // namespace battle
