#include "features/social/party_menu/search/party_search.h"

#include <set>

#include "app/text/localized_format_string.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/lobby/requests/first_clears.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "features/social/party/end_matching.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/lobby_dungeon_selector_view.h"
#include "features/social/party_menu/rules/party_contents.h"
#include "master/summaries/player_summaries.h"
#include "proto/lobby.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using engine::Task;
using guild::GuildUtils;

namespace {

// Returns summaries by player id, without players whom the server doesn't know.
Task<std::map<uint64_t, MemberSummary>> SummariesOf(std::shared_ptr<const LumoParty::PartySearchResponse> found) {
  std::set<uint64_t> ids;
  for (const auto& room : found->rooms()) {
    for (const auto& player : room.players()) ids.insert(player.id());
  }
  std::map<uint64_t, MemberSummary> summaries;
  for (auto& summary : co_await master::DatabasePlayerSummary::GetAsync(std::vector(ids.begin(), ids.end()))) {
    if (summary->player) summaries.emplace(summary->player->player_id(), summary);
  }
  co_return summaries;
}

}  // namespace

PartySearch::PartySearch(party::PartyInstance& party, PartySearchView& view, uint32_t stageId, bool isGuildMemberOnly)
    : party(party),
      view(view),
      stageId(stageId),
      isGuildMemberOnly(isGuildMemberOnly && GuildUtils::OwnGuildId() != 0) {
  party.UpdateLocalPlayerStatus();
  view.SetStage(stageId);
  view.SetGuildMemberOnly(this->isGuildMemberOnly, GuildUtils::OwnGuildId() != 0);
  subscriptions << view.ObserveSearch().Subscribe([this](auto) { SelectDungeon(); })
                << view.ObserveReload().Subscribe([this](auto) { Search(); })
                << view.ObserveGuildMemberOnly().Subscribe([this](bool isOn) {
                     this->isGuildMemberOnly = isOn;
                     Search();  // the initial value starts the first search
                   })
                << party.EventListener().ObserveRoomRequestRejected().Subscribe([this](const auto& roomId) {
                     this->view.SetApplying(roomId, false);  // the application was refused, or the party has ended
                   });
  RunOn(view.ObserveJoin(), [this](const auto& roomId) { return Apply(roomId); });
  RunOn(view.ObserveCancel(), [this](const auto& roomId) { return Cancel(roomId); });
}

Task<> PartySearch::Load() {
  const int maxPlayers = PartyContents::MaxPlayersFor(stageId);
  const auto found = co_await party.SearchRooms(stageId, GuildUtils::OwnGuildId(), isGuildMemberOnly, maxPlayers);
  const auto firstClears = co_await ExecSearchedPartyInfo(*found);
  const auto summaries = co_await SummariesOf(found);

  std::vector<PartySearchResult> results;
  for (const LumoParty::RoomInfo& room : found->rooms()) {
    PartySearchResult result{.id = room.id(),
                             .name = room.name(),
                             .stageId = room.stage_id(),
                             .maxPlayers = maxPlayers,
                             .needsApproval = room.approval(),
                             .isApplying = party.ExistsRoomRequest(room.id())};
    const auto firstClear = firstClears->is_first_clear().find(room.id());
    result.isFirstClearBonus = room.leader_player_id() != party.LocalPlayer()->Id() &&
                               firstClear != firstClears->is_first_clear().end() && firstClear->second;
    for (const auto& player : room.players()) {
      // A copy for each party, because a player may lead one and apply to another.
      if (const auto known = summaries.find(player.id()); known != summaries.end())
        result.members.push_back(std::make_shared<master::PlayerSummaryData>(*known->second));
    }
    result.members = OrderMembers(std::move(result.members), room.leader_player_id());
    results.push_back(std::move(result));
  }
  view.SetResults(std::move(results));
}

void PartySearch::SelectDungeon() {
  selector = LobbyDungeonSelectorView::Open(DungeonSelectMode::Search, [this](uint32_t chosen) {
    stageId = chosen;
    view.SetStage(stageId);
    Search();
  });
}

Task<> PartySearch::Apply(std::string roomId) {
  if (!co_await party::EndMatching()) co_return;
  if (party.IsInRoom()) co_return co_await ui::Inform(Term("Party/NotJoinAlreadyParty"));
  if (!co_await party.ApplyRoomAsync(roomId)) {
    co_await ui::Inform(Term("Party/ApplyFailed"));
    co_return Search();  // the party may have ended
  }
  if (!party.IsInRoom()) view.SetApplying(roomId, party.ExistsRoomRequest(roomId));
}

Task<> PartySearch::Cancel(std::string roomId) {
  if (!co_await party.CancelRoomAsync(roomId)) co_return co_await ui::Inform(Term("Party/ApplyCancelFailed"));
  view.SetApplying(roomId, party.ExistsRoomRequest(roomId));
}

}  // namespace social
