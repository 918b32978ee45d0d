#include "features/battle/entry/rules/entry_data.h"

#include "engine/text/format.h"
#include "pmaster/stage.pb.h"

namespace battle {

uint32_t EntryStage::Id() const { return stage ? stage->id() : 0; }

std::string EntryStage::ToString() const { return engine::Format("{0}_{1}", Id(), fixedStageSequenceId); }

}  // namespace battle
