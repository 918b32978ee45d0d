// The menus for guild wars: bids for battle fields, and practice matches.

#pragma once

#include "net/call.h"

namespace proto {
class GvgBattleFieldStatus;
class GvgBattleMapData;
class GvgBid;
class GvgBidTop;
class GvgBidTopFieldList;
class GvgHistoryList;
class GvgLeaderRewardEnable;
class GvgPracticeInfo;
class GvgPreBidResult;
class Nocontent;
}  // namespace proto

namespace net {

struct GvGApi {
  static Call<proto::GvgHistoryList> HistoryListAsync(uint32_t battleFieldId);
  static Call<proto::GvgBattleFieldStatus> FieldStatusAsync(uint32_t battleFieldId);
  static Call<proto::Nocontent> FieldLeaderResignAsync();
  static Call<proto::GvgLeaderRewardEnable> LeaderRewardEnableAsync();
  static Call<proto::Nocontent> ContinueAsync(uint32_t count);
  static Call<proto::GvgBattleMapData> MapDataAsync(uint32_t mapId);

  // `value` is the total bid, not the increase.
  static Call<proto::GvgBid> BidAsync(uint32_t battleFieldId, uint64_t value);
  static Call<proto::GvgBidTop> BidTopAsync(uint32_t battleFieldId);
  static Call<proto::GvgBidTopFieldList> BidTopFieldListAsync(uint32_t gvgId);
  static Call<proto::GvgPreBidResult> BidPreAsync(uint32_t battleFieldId);
};

struct GvGTrainingApi {
  struct Limits {
    uint32_t power = 0, members = 0, matchTime = 0;
  };

  static Call<proto::GvgHistoryList> HistoryListAsync(uint64_t guildId);
  static Call<proto::GvgPracticeInfo> TopAsync(uint32_t gvgId);

  // Ways to enter a practice match: any match, a new room, another guild's room, or a room that is open to all.
  static Call<proto::GvgPracticeInfo> EntryAsync(uint32_t gvgId, const Limits& limits, std::string_view password,
                                                 uint64_t matchGuildId);
  static Call<proto::GvgPracticeInfo> EntryCreateRoomAsync(uint32_t gvgId, const Limits& limits,
                                                           std::string_view roomName, std::string_view password);
  static Call<proto::GvgPracticeInfo> EntryMatchRequestAsync(uint32_t gvgId, std::string_view password,
                                                             uint64_t matchGuildId);
  static Call<proto::GvgPracticeInfo> EntryRandomMatchAsync(uint32_t gvgId);
  static Call<proto::GvgPracticeInfo> CancelAsync(uint32_t gvgId);
};

}  // namespace net
