// The lists of the friend screen. A player who is in several of them has one row, which they share.

#pragma once

#include <map>
#include <memory>
#include <vector>

#include "app/stored_data/stored_context.h"
#include "master/summaries/player_summaries.h"
#include "scene/args/social_args.h"

namespace social {

using Category = scene::FriendArgs::Category;

struct FriendNodeData {
  uint64_t PlayerId() const { return relation.player_id(); }
  const std::string& Name() const { return summary->player->nickname(); }

  proto::OtherPlayer relation;
  std::shared_ptr<master::PlayerSummaryData> summary;
};
using FriendRow = std::shared_ptr<FriendNodeData>;
using FriendRows = std::vector<FriendRow>;

enum class SortKey { Login, CombatPower, JobLv, Nickname };
enum class SortOrder { Descending, Ascending };

// The sorting that the player selected. It is saved on the device.
struct FriendSort {
  static FriendSort Load();
  void Save() const;
  void Sort(FriendRows& rows) const;

  SortKey key = SortKey::Login;
  SortOrder order = SortOrder::Descending;
};

// The maximum number of friends, which depends on the player's highest job level and VIP rank.
uint32_t GetMaxFriendNum(const app::StoredContext& player = app::StoredContext::Instance());

// Tells whether the relation gives "Friends" a badge: for an open request, or a yell that can be sent or received.
bool HasBadge(const proto::OtherPlayer& relation);

class Friend {
 public:
  static constexpr size_t ApplyingMaxNum = 50;  // open requests of the player

  const FriendRows& GetList(Category category) const { return lists.at(category).rows; }
  // Includes blocked players who aren't listed.
  uint32_t GetNum(Category category) const { return lists.at(category).count; }
  bool IsFull() const { return GetNum(Category::Friend) >= GetMaxFriendNum(); }

  void ResetList(Category category, const std::vector<master::PlayerOtherSummaryData>& players);
  void ClearList(Category category) { lists[category] = {}; }
  void RemoveData(Category category, uint64_t playerId);
  // Recommended players stay sorted by their last login.
  void Sort(const FriendSort& sort);

  // Tells whether the tab shows a badge: for open requests, or for yells that can be sent or received.
  bool GetTabBadge(Category category) const;

 private:
  struct List {
    FriendRows rows;
    uint32_t count = 0;
  };

  FriendRow FindRow(uint64_t playerId) const;

  std::map<Category, List> lists = {
      {Category::Friend, {}}, {Category::ApprovalPending, {}}, {Category::Applying, {}}, {Category::Recommended, {}},
      {Category::Search, {}}, {Category::Remove, {}},          {Category::BlockList, {}}};
};

}  // namespace social
