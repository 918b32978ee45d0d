#include "features/dungeons/stages/rules/start/dungeon_auto_matching.h"

#include "engine/text/format.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"

namespace dungeons {

std::string DungeonAutoMatching::WaitingTimeText(int64_t startAt) {
  const auto waited = std::max(social::party::AutoMatching::ElapsedTime(startAt), engine::TimeSpan());
  return engine::Format("{0:00} : {1:00} : {2:00}", waited.Hours(), waited.Minutes(), waited.Seconds());
}

DungeonAutoMatchingStatus DungeonAutoMatching::CurrentAutoMatchingStatus() const {
  using enum DungeonAutoMatchingStatus;
  const auto& party = social::party::CurrentParty::Get();
  if (!party.Matching().HasStage(stageId)) return None;
  return party.IsInRoom() ? AutoMachingJoined : AutoMachingNotJoin;
}

std::string DungeonAutoMatching::TimeText() const {
  if (CurrentAutoMatchingStatus() == DungeonAutoMatchingStatus::None) return {};
  return WaitingTimeText(social::party::CurrentParty::Get().Matching().GetStages().at(stageId));
}

bool DungeonAutoMatching::CanToggle() const {
  using enum DungeonStartCheckResult;
  const auto result = startCheck->GetStartCheckResult();
  if (!DungeonParty::IsInRoom()) return result == Success || result == AutoMatchingFailure;
  return result == Success && DungeonParty::IsLeader() &&
         DungeonParty::MaxPlayers() == social::party::RoomProperty::MaxPlayer4;
}

}  // namespace dungeons
