// The actions that the rune information dialog offers, by the screen that opened it.

#pragma once

#include <map>
#include "features/items/equipment/rules/lightweight_rune.h"

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

enum class RuneInfomationType { None, Attach, RarityUpBsaeSelect, RarityUpMaterialSelect };
enum class RuneAction { Mounting, Sale, Extraction, RarityUp, Select };

// The actions that are shown, each with whether it is enabled. `Attach` needs the equipment.
using RuneActions = std::map<RuneAction, bool>;
RuneActions ActionsFor(RuneInfomationType type, const LightweightRune& rune, const puser::Equipment* equipment);

}  // namespace items
