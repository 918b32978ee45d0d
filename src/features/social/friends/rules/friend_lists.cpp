#include "features/social/friends/rules/friend_lists.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/job.pb.h"
#include "pmaster/shop.pb.h"

namespace social {
namespace {

// Tells whether a row comes first in descending order.
bool IsGreater(SortKey key, const FriendNodeData& a, const FriendNodeData& b) {
  const proto::PlayerSummary &left = *a.summary->player, &right = *b.summary->player;
  switch (key) {
    case SortKey::CombatPower:
      return left.power() > right.power();
    case SortKey::JobLv:
      return left.job_level() > right.job_level();
    case SortKey::Nickname:
      return left.nickname() > right.nickname();
    default:
      return app::AppDateTime::TryParseDateTime(left.login_at()) > app::AppDateTime::TryParseDateTime(right.login_at());
  }
}

}  // namespace

// ---- the order

FriendSort FriendSort::Load() {
  const auto& saved = app::SaveData::Instance();
  return {static_cast<SortKey>(saved.GetData(app::SaveDataKey::FriendSortKey, 0)),
          static_cast<SortOrder>(saved.GetData(app::SaveDataKey::FriendSortOrder, 0))};
}

void FriendSort::Save() const {
  auto& saved = app::SaveData::Instance();
  saved.SetData(app::SaveDataKey::FriendSortOrder, static_cast<int>(order));
  saved.SetData(app::SaveDataKey::FriendSortKey, static_cast<int>(key));
}

void FriendSort::Sort(FriendRows& rows) const {
  std::ranges::stable_sort(rows, [this](const FriendRow& a, const FriendRow& b) {
    return order == SortOrder::Descending ? IsGreater(key, *a, *b) : IsGreater(key, *b, *a);
  });
}

// ---- the lists

uint32_t GetMaxFriendNum(const app::StoredContext& player) {
  uint32_t most = 0;
  for (const auto* row : master::MasterRepository::Get<pmaster::MaxJobLv>()) {
    if (row->job_lv() > app::MaxJobLv(player)) break;
    most = row->friend_count();
  }
  const auto vip = master::VipMaster::FindByCurrentRank(player);
  return most + (vip ? vip->friend_limit() : 0);
}

bool HasBadge(const proto::OtherPlayer& relation) {
  return !relation.is_blocking() && (relation.is_friend_approval() || relation.has_yell() || relation.can_send_yell());
}

void Friend::ResetList(Category category, const std::vector<master::PlayerOtherSummaryData>& players) {
  List list{.count = static_cast<uint32_t>(players.size())};
  for (const auto& player : players) {
    if (player.otherPlayer.is_blocking() != 0 && category != Category::BlockList) continue;
    FriendRow row = FindRow(player.otherPlayer.player_id());
    if (!row) row = std::make_shared<FriendNodeData>();
    *row = {player.otherPlayer, player.summary};
    list.rows.push_back(std::move(row));
  }
  lists[category] = std::move(list);
}

FriendRow Friend::FindRow(uint64_t playerId) const {
  for (const auto& [category, list] : lists) {
    const auto found = std::ranges::find(list.rows, playerId, &FriendNodeData::PlayerId);
    if (found != list.rows.end()) return *found;
  }
  return nullptr;
}

void Friend::RemoveData(Category category, uint64_t playerId) {
  List& list = lists.at(category);
  list.count -= std::erase_if(list.rows, [playerId](const FriendRow& row) { return row->PlayerId() == playerId; });
}

void Friend::Sort(const FriendSort& sort) {
  for (auto& [category, list] : lists) (category == Category::Recommended ? FriendSort() : sort).Sort(list.rows);
}

bool Friend::GetTabBadge(Category category) const {
  if (category == Category::ApprovalPending) return !GetList(category).empty();
  return category == Category::Friend &&
         std::ranges::any_of(GetList(category), [](const FriendRow& row) { return HasBadge(row->relation); });
}

}  // namespace social
