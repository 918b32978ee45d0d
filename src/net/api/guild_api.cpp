#include "net/api/guild_api.h"

#include "app/context/guild_context.h"
#include "engine/scene/scene_world.h"
#include "net/auth/authorization.h"
#include "net/cache_latest_api_result.h"
#include "net/errors/api_error_code.h"
#include "net/errors/guild_error_dialog.h"
#include "proto/guild.pb.h"

namespace net {
namespace {

void GuildDetailResponse(const ProtoReply& reply) {
  const auto detail = reply.As<proto::GuildDetail>();
  const auto code = ApiErrorCode::Get(detail->error());
  if (code == ApiErrorCode::NoGuildMemberError && !reply.isInBackground) GuildErrorDialog::NoMember().Forget();
  if (code == ApiErrorCode::None) app::GuildContext::Instance().Update(detail);
}

void OtherGuildDetailResponse(const ProtoReply& reply) {
  const auto code = ApiErrorCode::Get(reply.As<proto::GuildDetail>()->error());
  if (code == ApiErrorCode::GuildDeletedError) GuildErrorDialog::NotExistBackField();
}

ApiParameter Symbol(ApiParameter fields, uint32_t symbol, uint32_t frame, uint32_t frameColor) {
  return fields.Add("symbol", symbol).Add("symbol_frame", frame).Add("symbol_frame_color", frameColor);
}

ProtoHttpClient PostTarget(std::string path, uint64_t playerId) {
  return Post(std::move(path), {{"target_player_id", playerId}});
}

}  // namespace

void GuildHasChanged(const ProtoReply&) { app::GuildContext::Instance().RaiseOutdated(); }

// ---- GuildApi

Call<proto::GuildPlayerInfo> GuildApi::PlayerInfoAsync() { return Get("/guild/player/info"); }

Call<proto::GuildDetail> GuildApi::TopAsync(PlayerIds players, uint32_t fieldPlayerCount) {
  return Post("/guild/top",
              ApiParameter().AddEach("required_player_id", players).Add("field_player_count", fieldPlayerCount))
      .Do(GuildDetailResponse);
}

Call<proto::GuildDetail> GuildApi::DetailAsync() { return Post("/guild/detail").LookingUp().Do(GuildDetailResponse); }

Call<proto::GuildDetail> GuildApi::TopOtherAsync(uint64_t guildId, PlayerIds players, uint32_t fieldPlayerCount) {
  return Post("/guild/top/other", ApiParameter{{"id", guildId}}
                                      .AddEach("required_player_id", players)
                                      .Add("field_player_count", fieldPlayerCount))
      .Do(OtherGuildDetailResponse);
}

Call<proto::GuildDetail> GuildApi::DetailAsync(uint64_t guildId) {
  return Post("/guild/detail/other", {{"id", guildId}}).LookingUp().Do(OtherGuildDetailResponse);
}

Call<proto::GuildHistoryList> GuildApi::HistoryListAsync(HistoryCategory category) {
  return Get("/guild/history/list", {{"category", category}});
}

Call<proto::GuildRecommendList> GuildApi::RecommendListAsync(bool onlyFree) {
  return Get("/guild/recommend/list", {{"only_free", onlyFree}});
}

Call<proto::GuildSearchList> GuildApi::SearchListAsync(std::string_view word, bool onlyFree, int32_t playStyle,
                                                       int32_t recruitmentTarget) {
  return Post(
      "/guild/search/list",
      {{"word", word}, {"only_free", onlyFree}, {"play_style", playStyle}, {"recruitment_target", recruitmentTarget}});
}

Call<proto::Nocontent> GuildApi::CreateAsync(std::string_view name, uint32_t symbol, uint32_t frame,
                                             uint32_t frameColor) {
  return Post("/guild/create", Symbol({{"name", name}}, symbol, frame, frameColor));
}

Call<proto::Nocontent> GuildApi::BreakupAsync() { return Post("/guild/breakup").Do(GuildHasChanged); }

Call<proto::Nocontent> GuildApi::ChangeNameAsync(std::string_view name) {
  return Post("/guild/change/name", {{"name", name}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateSymbolAsync(uint32_t symbol, uint32_t frame, uint32_t frameColor) {
  return Post("/guild/update/symbol", Symbol({}, symbol, frame, frameColor)).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateDescriptionAsync(std::string_view description) {
  return Post("/guild/update/description", {{"description", description}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateMessageAsync(std::string_view message) {
  return Post("/guild/update/message", {{"message", message}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateBoardTitle(uint32_t sequence, std::string_view title) {
  return Post("/guild/update/boardtitle", {{"seq", sequence}, {"text", title}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateBoardMessage(uint32_t sequence, std::string_view body) {
  return Post("/guild/update/boardmessage", {{"seq", sequence}, {"text", body}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateBoardShow(uint32_t sequence, proto::GuildBoardType_Enum where) {
  return Post("/guild/update/boardshow", {{"seq", sequence}, {"board_type", where}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::UpdateSetting(const Setting& setting) {
  return Post("/guild/update/setting", {{"join_type", setting.joinType},
                                        {"is_recommend", setting.isRecommend},
                                        {"dungeon_type", setting.dungeon},
                                        {"dungeon_reset_type", setting.dungeonReset},
                                        {"play_style", setting.playStyle},
                                        {"recruitment_target", setting.recruitmentTarget}})
      .Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::DonateAsync(GuildDonateType type, uint64_t count) {
  return Post("/guild/donate", {{"type", type}, {"count", count}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::DonateAllAsync() { return Post("/guild/donate/all").Do(GuildHasChanged); }

Call<proto::Nocontent> GuildApi::ResetDonationAsync(GuildDonateType type) {
  return Post("/guild/donation/reset", {{"type", type}, {"store", Authorization::Store}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildApi::ChatSendCount() { return Post("/guild/chat/send"); }

// ---- GuildJoinApi

Call<proto::GuildRequestJoinResult> GuildJoinApi::RequestAsync(uint64_t guildId, std::string_view comment) {
  return Post("/guild/join/request", {{"id", guildId}, {"comment", comment}});
}

Call<proto::Nocontent> GuildJoinApi::RemoveAsync(uint64_t guildId) {
  return Post("/guild/join/remove", {{"id", guildId}});
}

Call<proto::PlayerGuildJoinRequestList> GuildJoinApi::PlayerRequestListAsync() {
  return Get("/guild/player/join/request/list");
}

Call<proto::GuildJoinRequestList> GuildJoinApi::RequestListAsync() { return Get("/guild/join/request/list"); }

Call<proto::Nocontent> GuildJoinApi::ApproveAsync(uint64_t playerId) {
  return PostTarget("/guild/join/approve", playerId).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildJoinApi::RejectAsync(uint64_t playerId) {
  return PostTarget("/guild/join/reject", playerId).Do(GuildHasChanged);
}

// ---- GuildInviteApi

Call<proto::GuildInviteRequestList> GuildInviteApi::RequestListAsync() { return Get("/guild/invite/request/list"); }

Call<proto::Nocontent> GuildInviteApi::RequestAsync(uint64_t playerId) {
  return PostTarget("/guild/invite/request", playerId).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildInviteApi::RemoveAsync(uint64_t playerId) {
  return PostTarget("/guild/invite/remove", playerId).Do(GuildHasChanged);
}

Call<proto::PlayerGuildInviteRequestList> GuildInviteApi::PlayerRequestListAsync() {
  return Get("/guild/player/invite/request/list");
}

Call<proto::GuildApproveInviteResult> GuildInviteApi::ApproveAsync(uint64_t guildId) {
  return Post("/guild/invite/approve", {{"id", guildId}});
}

Call<proto::Nocontent> GuildInviteApi::RejectAsync(uint64_t guildId) {
  return Post("/guild/invite/reject", {{"id", guildId}});
}

// ---- GuildMemberApi

Call<proto::GuildMemberList> GuildMemberApi::ListAsync(uint64_t guildId) {
  return Get("/guild/member/list/" + std::to_string(guildId));
}

Call<proto::Nocontent> GuildMemberApi::RoleSetAsync(uint64_t playerId, GuildMemberType role) {
  return Post("/guild/member/role/set", {{"target_player_id", playerId}, {"role", role}}).Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildMemberApi::LeaveAsync() { return Post("/guild/member/leave").Do(GuildHasChanged); }

Call<proto::Nocontent> GuildMemberApi::ExcludeAsync(uint64_t playerId) {
  return PostTarget("/guild/member/exclude", playerId).Do(GuildHasChanged);
}

Call<proto::GuildPenalty> GuildMemberApi::PenaltyAsync() { return Get("/guild/penalty"); }

// ---- GuildFacilityApi

Call<proto::GuildFacilityList> GuildFacilityApi::ListAsync(bool isAllowNoMember) {
  const auto fields = isAllowNoMember ? ApiParameter{{"allow_no_member", true}} : ApiParameter();
  return Get("/guild/facility/list", fields).Do([](const ProtoReply& reply) {
    CacheLatestApiResult<proto::GuildFacilityList>::Instance().StoreWithSceneName(
        reply.As<proto::GuildFacilityList>(), engine::SceneWorld::Current().ActiveScene());
  });
}

Call<proto::GuildFacilityTrainingCompleteResponse> GuildFacilityApi::TrainingCompleteAsync() {
  return Post("/guild/facility/training/complete").Do(GuildHasChanged);
}

Call<proto::Nocontent> GuildFacilityApi::LevelUpStartAsync(proto::GuildFacilityType_Enum facility) {
  return Post("/guild/facility/level/up/start", {{"master_id", facility}}).Do(GuildHasChanged);
}

Call<proto::GuildRushFacilityLevelUpResult> GuildFacilityApi::LevelUpRushAsync(proto::GuildFacilityType_Enum facility,
                                                                               uint32_t itemCount) {
  return Post("/guild/facility/level/up/rush", {{"master_id", facility}, {"item_count", itemCount}})
      .Do(GuildHasChanged);
}

// ---- GuildYellApi

Call<proto::GuildYellResult> GuildYellApi::SendAsync(std::span<const uint64_t> playerIds) {
  return Post(playerIds.size() == 1 ? "/guild/yell/send" : "/guild/yell/send/all",
              ApiParameter().AddEach("target_player_id", playerIds))
      .Do(GuildHasChanged);
}

Call<proto::GuildYellResult> GuildYellApi::ReceiveAsync(std::span<const uint64_t> playerIds) {
  return Post("/guild/yell/receive", ApiParameter().AddEach("target_player_id", playerIds)).Do(GuildHasChanged);
}

// ---- GuildWarehouseApi

Call<proto::GuildWarehouseList> GuildWarehouseApi::ListAsync() { return Get("/guild/warehouse/list"); }

Call<proto::GuildWarehouseHistoryList> GuildWarehouseApi::HistoryListAsync(HistoryType type) {
  return Get("/guild/warehouse/history/list", {{"type", type}});
}

Call<proto::Nocontent> GuildWarehouseApi::WarehousePresentAsync(std::span<const uint64_t> playerIds, uint32_t itemId,
                                                                uint32_t quantity) {
  return Post("/guild/warehouse/present",
              ApiParameter().AddEach("target_player_ids", playerIds).Add("item_id", itemId).Add("quantity", quantity))
      .Do(GuildHasChanged);
}

// ---- GuildLoginApi

Call<proto::GuildLoginSummary> GuildLoginApi::SummaryAsync() { return Get("/guild/login/summary"); }
Call<proto::Nocontent> GuildLoginApi::LoginAsync() { return Post("/guild/login").Do(GuildHasChanged); }
Call<proto::GuildLoginRewardResult> GuildLoginApi::RewardGetAsync() {
  return Post("/guild/login/reward/get").Do(GuildHasChanged);
}
Call<proto::GuildLoginDailyRewardResult> GuildLoginApi::LoginDailyAsync() {
  return Post("/guild/login/daily").Do(GuildHasChanged);
}
Call<proto::GuildLoginMemberList> GuildLoginApi::MemberListAsync() { return Get("/guild/login/member/list"); }

}  // namespace net
