// Rejects inputs that can't succeed, so that they aren't sent. The server decides about the others.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

bool CanRequestSkill(const BattleDeckData& deck, const CommandDataSkill& skill);
bool CanRequestSwitch(const BattleDeckData& deck, const InputSkillCommand& press);

}  // namespace battle
