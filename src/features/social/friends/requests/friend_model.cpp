#include "features/social/friends/requests/friend_model.h"

#include "net/api/friend_api.h"
#include "net/api/player_api.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"

namespace social {

using engine::Task;
using master::WithPlayerSummary;

namespace {

using Players = std::vector<master::PlayerOtherSummaryData>;

Task<Players> PlayersOf(Category category, net::RequestOption option) {
  switch (category) {
    case Category::ApprovalPending:
      return WithPlayerSummary(net::FriendApi::ApprovalListAsync(), option);
    case Category::Applying:
      return WithPlayerSummary(net::FriendApi::RequestListAsync(), option);
    case Category::Recommended:
      return WithPlayerSummary(net::PlayerApi::RecommendListAsync(), option);
    case Category::BlockList:
      return WithPlayerSummary(net::BlockApi::ListAsync(), option);
    default:
      return WithPlayerSummary(net::FriendApi::ListAsync(/*isAddBlockPlayer=*/true), option);
  }
}

}  // namespace

Task<> FriendModel::Load(Category category, net::RequestOption option) {
  if (category == Category::Search) co_return co_await LoadFound(option);
  Players players = co_await PlayersOf(category, option);
  if (category == Category::Recommended)
    std::erase_if(players, [](const auto& player) { return player.otherPlayer.is_friend_approval() != 0; });
  outdated.erase(category);
  known.insert(category);
  lists.ResetList(category, players);
  if (category == Category::Friend) {
    known.insert(Category::Remove);
    lists.ResetList(Category::Remove, players);
  }
}

Task<> FriendModel::Search(std::string word) {
  hasSearched = true;
  searchedWord = std::move(word);
  return LoadFound({});
}

Task<> FriendModel::LoadFound(net::RequestOption option) {
  const std::string word = searchedWord;
  Players found;
  if (!word.empty()) found = co_await WithPlayerSummary(net::PlayerApi::SearchListAsync(word), option);
  if (word != searchedWord) co_return;  // a newer search has begun
  outdated.erase(Category::Search);
  hasRequested = false;
  lists.ResetList(Category::Search, found);
}

FriendRows FriendModel::TargetsOfAll(FriendAction action, Category category) const {
  if (action == FriendAction::Request && lists.GetList(Category::Applying).size() >= Friend::ApplyingMaxNum) return {};
  FriendRows targets = lists.GetList(category);
  std::erase_if(targets, [action](const FriendRow& row) { return !IsPossible(action, row->relation); });
  return targets;
}

std::vector<Category> FriendModel::Take(FriendAction action, const FriendReactionResult& result) {
  const size_t foundBefore = lists.GetList(Category::Search).size();
  auto changed = Apply(action, result, lists);
  const bool hasLeft = lists.GetList(Category::Search).size() < foundBefore;
  hasRequested |= hasLeft && action == FriendAction::Request && !result.responsePlayers.empty();
  // Search results contain the relation to each player, so they must be reloaded.
  if (hasSearched && action != FriendAction::Request) changed.push_back(Category::Search);
  Outdate(changed);
  return changed;
}

}  // namespace social
