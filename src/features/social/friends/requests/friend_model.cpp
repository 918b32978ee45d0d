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

Task<Players> PlayersOf(Category category) {
  switch (category) {
    case Category::ApprovalPending:
      return WithPlayerSummary(net::FriendApi::ApprovalListAsync());
    case Category::Applying:
      return WithPlayerSummary(net::FriendApi::RequestListAsync());
    case Category::Recommended:
      return WithPlayerSummary(net::PlayerApi::RecommendListAsync());
    case Category::BlockList:
      return WithPlayerSummary(net::BlockApi::ListAsync());
    default:
      return WithPlayerSummary(net::FriendApi::ListAsync(/*isAddBlockPlayer=*/true));
  }
}

}  // namespace

Task<> FriendModel::Load(Category category) {
  if (category == Category::Search) co_return co_await Search(searchedWord);
  Players players = co_await PlayersOf(category);
  if (category == Category::Recommended)
    std::erase_if(players, [](const auto& player) { return player.otherPlayer.is_friend_approval() != 0; });
  outdated.erase(category);
  lists.ResetList(category, players);
  if (category == Category::Friend) lists.ResetList(Category::Remove, players);
}

Task<> FriendModel::Search(std::string word) {
  hasSearched = true;
  searchedWord = word;
  Players found;
  if (!word.empty()) found = co_await WithPlayerSummary(net::PlayerApi::SearchListAsync(word));
  lists.ResetList(Category::Search, found);
}

FriendRows FriendModel::TargetsOfAll(FriendAction action, Category category) const {
  if (action == FriendAction::Request && lists.GetList(Category::Applying).size() >= Friend::ApplyingMaxNum) return {};
  FriendRows targets = lists.GetList(category);
  std::erase_if(targets, [action](const FriendRow& row) { return !IsPossible(action, row->relation); });
  return targets;
}

std::vector<Category> FriendModel::Take(FriendAction action, const FriendReactionResult& result) {
  const auto changed = Apply(action, result, lists);
  Outdate(changed);
  return changed;
}

}  // namespace social
