/*
 * Reads the stage's id here, where its full type is known; the header only declares it.
 */
#include "features/battle/entry/rules/entry_data.h"

#include "pmaster/stage.pb.h"

namespace battle {

uint32_t EntryStage::Id() const { return stage ? stage->id() : 0; }

}  // namespace battle
