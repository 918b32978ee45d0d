#include "features/dungeons/stages/party/dungeon_auto_matching_button_view.h"

#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

void DungeonAutoMatchingButtonView::Created() {
  RunOn(button->ObserveClick(), [this] { return Toggle(); });
}

void DungeonAutoMatchingButtonView::SetAutoMatching(DungeonAutoMatching value) {
  matching = std::move(value);
  watch = ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

void DungeonAutoMatchingButtonView::Refresh() {
  const auto status = matching->CurrentAutoMatchingStatus();
  button->SetInteractable(matching->CanToggle());
  activeObj->SetActive(status == DungeonAutoMatchingStatus::None);
  notJoinMatchingObj->SetActive(status == DungeonAutoMatchingStatus::AutoMachingNotJoin);
  joinedMatchingObj->SetActive(status == DungeonAutoMatchingStatus::AutoMachingJoined);
  timeText->SetText(matching->TimeText());
}

engine::Task<> DungeonAutoMatchingButtonView::Toggle() {
  if (!matching) return engine::Finished();
  const bool isMatching = matching->CurrentAutoMatchingStatus() != DungeonAutoMatchingStatus::None;
  return isMatching ? StopMatchingAsync(matching->StageId()) : StartMatchingAsync(matching->StageId());
}

engine::Task<> DungeonAutoMatchingButtonView::StartMatchingAsync(uint32_t stageId) {
  auto& party = social::party::GrpcManager::Instance().Party();
  if (!party.IsConnectedAndReady() && !co_await party.ConnectUntilSuccess()) co_return;
  if (party.IsInRoom() && party.CurrentRoom()->IsMax())
    co_await ui::Inform(app::Term("Party/AutomaticMatchingPartyMax"));
  else if (party.Matching().HasStage(stageId))
    co_await ui::Inform(app::Term("BeenAlreadyMatching"));
  else
    co_await party.AutoMatchingStartAsync(stageId);
}

engine::Task<> DungeonAutoMatchingButtonView::StopMatchingAsync(uint32_t stageId) {
  auto& party = social::party::GrpcManager::Instance().Party();
  if (party.IsConnectedAndReady() && party.Matching().HasStage(stageId))
    co_await party.AutoMatchingCancelAsync(stageId);
}

}  // namespace dungeons
