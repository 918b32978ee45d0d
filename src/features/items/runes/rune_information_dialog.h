// The dialog about one stack of runes. It closes with the action that the player chose; its caller carries that out.

#pragma once

#include <functional>
#include "engine/task/task.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "features/items/runes/rules/rune_actions.h"

namespace items {

// `equipment` is the base of the rune attachment, otherwise null. Disposing the result closes the dialog.
rx::Disposable OpenRuneInformation(RuneInfomationType type, const StackedRune& stack, const puser::Equipment* equipment,
                                   std::function<void(RuneAction)> onChosen);

// The action `Sale`: asks how many, then sells them.
engine::Task<> AskAndSellRunes(StackedRune stack);

}  // namespace items
