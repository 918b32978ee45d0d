#include "features/social/party_menu/matching/party_auto_matching.h"

#include "app/text/localized_format_string.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/lobby_dungeon_selector_view.h"
#include "features/social/party_menu/matching/auto_matching_view.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using engine::Task;

PartyAutoMatching::PartyAutoMatching(PartyWatch& watch, AutoMatchingView& view)
    : watch(watch), party(watch.party), view(view) {
  const auto& events = party.EventListener();
  subscriptions << events.ObserveAutoMatching()
                       .Merge(events.ObserveJoinOrLeave())
                       .Merge(events.ObserveRoomLeaderChanged().AsUnit())
                       .Merge(events.ObservePlayerJoined().AsUnit())
                       .Merge(events.ObservePlayerLeft().AsUnit())
                       .StartWith({})
                       .Subscribe([this](auto) { ShowStages(); })
                << view.ObserveMatching().Subscribe([this](auto) { SelectDungeon(); });
  RunOn(view.ObserveCancel(), [this](uint32_t stageId) { return Cancel(stageId); });
  RunOn(view.ObserveAllCancel(), [this] { return CancelAll(); });
}

void PartyAutoMatching::ShowStages() {
  std::vector<MatchingStage> stages;
  for (const auto& [stageId, startAt] : party.Matching().GetStages())
    stages.push_back({stageId, startAt, watch.CanMatch()});
  view.SetStages(std::move(stages));
  view.UpdatePrivileges(watch.CanMatch(), party.IsInRoom() && party.CurrentRoom()->IsMax());
}

void PartyAutoMatching::SelectDungeon() {
  selector = LobbyDungeonSelectorView::Open(DungeonSelectMode::AutoMatching,
                                            [this](uint32_t stageId) { Run(Start(stageId)); });
}

Task<> PartyAutoMatching::Start(uint32_t stageId) {
  if (!watch.CanMatch()) co_return;  // another player may lead now
  if (party.Matching().HasStage(stageId)) co_return co_await ui::Inform(Term("Party/BeenAlreadyMatching"));
  co_await party.AutoMatchingStartAsync(stageId);
}

Task<> PartyAutoMatching::Cancel(uint32_t stageId) {
  if (watch.CanMatch() && party.Matching().HasStage(stageId)) co_await party.AutoMatchingCancelAsync(stageId);
}

Task<> PartyAutoMatching::CancelAll() {
  if (watch.CanMatch() && party.Matching().IsExists()) co_await party.AutoMatchingCancelAllAsync();
}

}  // namespace social
