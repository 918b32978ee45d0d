// The two lines that name a stage when its battle starts. What they say depends on the content.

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
