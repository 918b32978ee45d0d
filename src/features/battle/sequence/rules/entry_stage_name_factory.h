// Creates the two lines with the stage's name at the start of a battle. Their form depends on the content.

#pragma once

#include "features/battle/state/rules/stage/stage_data.h"

namespace pmaster {
class Area;
class Contents;
}  // namespace pmaster

namespace battle {

struct EntryStageNameFactory {
  static EntryStageName Create(const pmaster::Stage& stage, const pmaster::Area& area,
                               const pmaster::Contents& contents, uint32_t risk);
};

}  // namespace battle
