#include "net/api/friend_api.h"

namespace net {
namespace {

ProtoHttpClient PostTargets(std::string path, std::span<const uint64_t> playerIds) {
  return Post(std::move(path), ApiParameter().AddEach("target_player_id", playerIds));
}

}  // namespace

Call<proto::FriendList> FriendApi::ListAsync(bool isAddBlockPlayer) {
  return Get("/friend/list", {{"is_blocking", isAddBlockPlayer}});
}

Call<proto::Nocontent> FriendApi::InsulateAsync(Ids playerIds) { return PostTargets("/friend/insulate", playerIds); }

Call<proto::FriendArrangeInsulateResponse> FriendApi::ArrangeInsulateAsync(Ids playerIds) {
  return PostTargets("/friend/arrange/insulate", playerIds);
}

Call<proto::FriendRequestList> FriendApi::RequestListAsync() { return Get("/friend/request/list"); }

Call<proto::FriendRequestResult> FriendApi::RequestSendAsync(Ids playerIds) {
  return PostTargets("/friend/request/send", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestSendAllAsync(Ids playerIds) {
  return PostTargets("/friend/request/send/all", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestRemoveAsync(Ids playerIds) {
  return PostTargets("/friend/request/remove", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestRemoveAllAsync(Ids playerIds) {
  return PostTargets("/friend/request/remove/all", playerIds);
}

Call<proto::FriendApprovalList> FriendApi::ApprovalListAsync() { return Get("/friend/approval/list"); }

Call<proto::FriendRequestResult> FriendApi::RequestApproveAsync(Ids playerIds) {
  return PostTargets("/friend/request/approve", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestApproveAllAsync(Ids playerIds) {
  return PostTargets("/friend/request/approve/all", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestRejectAsync(Ids playerIds) {
  return PostTargets("/friend/request/reject", playerIds);
}

Call<proto::FriendRequestResult> FriendApi::RequestRejectAllAsync(Ids playerIds) {
  return PostTargets("/friend/request/reject/all", playerIds);
}

Call<proto::YellResult> YellApi::SendAsync(std::span<const uint64_t> playerIds) {
  return PostTargets("/yell/send", playerIds);
}

Call<proto::YellResult> YellApi::SendAllAsync(std::span<const uint64_t> playerIds) {
  return PostTargets("/yell/send/all", playerIds);
}

Call<proto::YellResult> YellApi::ReceiveAsync(std::span<const uint64_t> playerIds) {
  return PostTargets("/yell/receive", playerIds);
}

Call<proto::BlockList> BlockApi::ListAsync() { return Get("/block/list"); }

Call<proto::Nocontent> BlockApi::SetAsync(std::span<const uint64_t> playerIds) {
  return PostTargets("/block/set", playerIds);
}

Call<proto::Nocontent> BlockApi::RemoveAsync(std::span<const uint64_t> playerIds) {
  return PostTargets("/block/remove", playerIds);
}

Call<proto::DirectMessageListResponse> DirectMessageApi::GetDirectMessage() { return Get("/direct_message/list"); }

Call<proto::Nocontent> DirectMessageApi::ReadDirectMessage(uint64_t messageId) {
  return Post("/direct_message/read", {{"direct_message_id", messageId}});
}

}  // namespace net
