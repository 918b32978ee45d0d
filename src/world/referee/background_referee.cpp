#include "world/referee/background_referee.h"

#include "engine/log.h"
#include "world/referee/background_runs.h"
#include "world/referee/battles.h"
#include "world/referee/referee.h"
#include "world/refusal.h"

namespace world {

bool BackgroundReferee::OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) {
  const auto* entry = std::get_if<realtime::Table>(&content);
  if (code != realtime::EvCode::BattleBackgrondStart || !entry) return true;
  try {
    const BackgroundOrder order{.room = room.State().name,
                                .stageId = static_cast<uint32_t>(EntryValue<int32_t>(*entry, "stage_id")),
                                .count = static_cast<uint32_t>(EntryValue<int32_t>(*entry, "around_num")),
                                .endsWhenLost = EntryValue<bool>(*entry, "is_dead_end")};
    battles.Edit(std::stoull(room.State().FindPlayer(actorNr)->userId),
                 [&order](Request& request) { BeginBackgroundRun(request, order); });
    room.Raise(code, {}, {actorNr});
  } catch (const Refusal& refusal) {
    engine::LogWarning(std::string("The referee refuses a background run: ") + refusal.what());
    RaiseAppError(room, actorNr, messages::MultiplayErrorCode::System);
  }
  return true;
}

}  // namespace world
