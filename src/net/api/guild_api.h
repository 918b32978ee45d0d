// Requests about the player's guild and other guilds: founding, searching, joining, leading.
//
// Some successful replies contain a refusal in their `error`, which ApiErrorCode::Get reads. For the guild's details
// that refusal is shown to the player, and the caller still receives the reply.

#pragma once

#include <span>

#include "net/api/enumerations.h"
#include "net/call.h"

namespace proto {
class GuildApproveInviteResult;
class GuildDetail;
class GuildFacilityList;
class GuildFacilityTrainingCompleteResponse;
class GuildHistoryList;
class GuildInviteRequestList;
class GuildJoinRequestList;
class GuildLoginDailyRewardResult;
class GuildLoginMemberList;
class GuildLoginRewardResult;
class GuildLoginSummary;
class GuildMemberList;
class GuildPenalty;
class GuildPlayerInfo;
class GuildRecommendList;
class GuildRequestJoinResult;
class GuildRushFacilityLevelUpResult;
class GuildSearchList;
class GuildWarehouseHistoryList;
class GuildWarehouseList;
class GuildYellResult;
class Nocontent;
class PlayerGuildInviteRequestList;
class PlayerGuildJoinRequestList;
enum GuildBoardType_Enum : int;
enum GuildFacilityType_Enum : int;
}  // namespace proto

namespace net {

// Add this to every request that changes the player's guild, so that screens with the guild reload it:
//
//   return Post("/guild/donate", …).Do(GuildHasChanged);
void GuildHasChanged(const ProtoReply&);

struct GuildApi {
  using PlayerIds = std::span<const uint64_t>;

  static Call<proto::GuildPlayerInfo> PlayerInfoAsync();
  // The player's guild, with up to `fieldPlayerCount` players to show around; `players` are always among them.
  static Call<proto::GuildDetail> TopAsync(PlayerIds players, uint32_t fieldPlayerCount);
  static Call<proto::GuildDetail> DetailAsync();
  static Call<proto::GuildDetail> TopOtherAsync(uint64_t guildId, PlayerIds players, uint32_t fieldPlayerCount);
  static Call<proto::GuildDetail> DetailAsync(uint64_t guildId);

  using HistoryCategory = GuildHistoryCategory;
  static Call<proto::GuildHistoryList> HistoryListAsync(HistoryCategory category);

  // ---- Search. `onlyFree` finds guilds that anybody may join.
  static Call<proto::GuildRecommendList> RecommendListAsync(bool onlyFree);
  static Call<proto::GuildSearchList> SearchListAsync(std::string_view word, bool onlyFree, int32_t playStyle,
                                                      int32_t recruitmentTarget);

  // ---- Founding and leading a guild.
  static Call<proto::Nocontent> CreateAsync(std::string_view name, uint32_t symbol, uint32_t frame,
                                            uint32_t frameColor);
  static Call<proto::Nocontent> BreakupAsync();
  static Call<proto::Nocontent> ChangeNameAsync(std::string_view name);
  static Call<proto::Nocontent> UpdateSymbolAsync(uint32_t symbol, uint32_t frame, uint32_t frameColor);
  static Call<proto::Nocontent> UpdateDescriptionAsync(std::string_view description);
  static Call<proto::Nocontent> UpdateMessageAsync(std::string_view message);
  static Call<proto::Nocontent> UpdateBoardTitle(uint32_t sequence, std::string_view title);
  static Call<proto::Nocontent> UpdateBoardMessage(uint32_t sequence, std::string_view body);
  static Call<proto::Nocontent> UpdateBoardShow(uint32_t sequence, proto::GuildBoardType_Enum where);

  struct Setting {
    GuildJoinType joinType = GuildJoinType::Approval;
    bool isRecommend = false;
    DungeonGuildDungeonPermission dungeon = DungeonGuildDungeonPermission::MasterAndSubMaster;
    DungeonGuildDungeonResetPermission dungeonReset = DungeonGuildDungeonResetPermission::Master;
    int32_t playStyle = 0;
    int32_t recruitmentTarget = 0;
  };
  static Call<proto::Nocontent> UpdateSetting(const Setting& setting);

  // ---- Donations.
  static Call<proto::Nocontent> DonateAsync(GuildDonateType type, uint64_t count);
  static Call<proto::Nocontent> DonateAllAsync();
  static Call<proto::Nocontent> ResetDonationAsync(GuildDonateType type);

  // Counts a post in the guild's chat after it was published.
  static Call<proto::Nocontent> ChatSendCount();
};

struct GuildJoinApi {
  // The values of GuildRequestJoinResult.type.
  enum class GuildRequestJoinResultType { False, Joined, ApprovalPending };

  static Call<proto::GuildRequestJoinResult> RequestAsync(uint64_t guildId, std::string_view comment = "");
  static Call<proto::Nocontent> RemoveAsync(uint64_t guildId);              // withdraws the request
  static Call<proto::PlayerGuildJoinRequestList> PlayerRequestListAsync();  // the player's own requests

  static Call<proto::GuildJoinRequestList> RequestListAsync();  // requests to the player's guild
  static Call<proto::Nocontent> ApproveAsync(uint64_t playerId);
  static Call<proto::Nocontent> RejectAsync(uint64_t playerId);
};

struct GuildInviteApi {
  static Call<proto::GuildInviteRequestList> RequestListAsync();  // invitations that the player's guild has sent
  static Call<proto::Nocontent> RequestAsync(uint64_t playerId);
  static Call<proto::Nocontent> RemoveAsync(uint64_t playerId);

  // Invitations that the player has received.
  static Call<proto::PlayerGuildInviteRequestList> PlayerRequestListAsync();
  static Call<proto::GuildApproveInviteResult> ApproveAsync(uint64_t guildId);
  static Call<proto::Nocontent> RejectAsync(uint64_t guildId);
};

struct GuildMemberApi {
  static Call<proto::GuildMemberList> ListAsync(uint64_t guildId);
  static Call<proto::Nocontent> RoleSetAsync(uint64_t playerId, GuildMemberType role);
  static Call<proto::Nocontent> LeaveAsync();
  static Call<proto::Nocontent> ExcludeAsync(uint64_t playerId);
  static Call<proto::GuildPenalty> PenaltyAsync();
};

struct GuildFacilityApi {
  // Keeps the reply as the latest list. For players without a guild it fails, unless `isAllowNoMember` is set.
  static Call<proto::GuildFacilityList> ListAsync(bool isAllowNoMember);
  static Call<proto::GuildFacilityTrainingCompleteResponse> TrainingCompleteAsync();
  static Call<proto::Nocontent> LevelUpStartAsync(proto::GuildFacilityType_Enum facility);
  static Call<proto::GuildRushFacilityLevelUpResult> LevelUpRushAsync(proto::GuildFacilityType_Enum facility,
                                                                      uint32_t itemCount);
};

struct GuildYellApi {
  static Call<proto::GuildYellResult> SendAsync(std::span<const uint64_t> playerIds);
  static Call<proto::GuildYellResult> ReceiveAsync(std::span<const uint64_t> playerIds);
};

struct GuildWarehouseApi {
  enum class HistoryType { All, Acquisition, Reward };

  static Call<proto::GuildWarehouseList> ListAsync();
  static Call<proto::GuildWarehouseHistoryList> HistoryListAsync(HistoryType type);
  static Call<proto::Nocontent> WarehousePresentAsync(std::span<const uint64_t> playerIds, uint32_t itemId,
                                                      uint32_t quantity);
};

struct GuildLoginApi {
  static Call<proto::GuildLoginSummary> SummaryAsync();
  static Call<proto::Nocontent> LoginAsync();
  static Call<proto::GuildLoginRewardResult> RewardGetAsync();
  static Call<proto::GuildLoginDailyRewardResult> LoginDailyAsync();
  static Call<proto::GuildLoginMemberList> MemberListAsync();
};

}  // namespace net
