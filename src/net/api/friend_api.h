// Friends, yells between them, blocked players, and messages from the operator.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class BlockList;
class DirectMessageListResponse;
class FriendApprovalList;
class FriendArrangeInsulateResponse;
class FriendList;
class FriendRequestList;
class FriendRequestResult;
class Nocontent;
class YellResult;
}  // namespace proto

namespace net {

// The "All" functions are for players selected by a list's button, the others for single players.
struct FriendApi {
  using Ids = std::span<const uint64_t>;

  static Call<proto::FriendList> ListAsync(bool isAddBlockPlayer);
  static Call<proto::Nocontent> InsulateAsync(Ids playerIds);  // ends the friendship
  static Call<proto::FriendArrangeInsulateResponse> ArrangeInsulateAsync(Ids playerIds);

  // ---- Friend requests by the player.
  static Call<proto::FriendRequestList> RequestListAsync();
  static Call<proto::FriendRequestResult> RequestSendAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestSendAllAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestRemoveAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestRemoveAllAsync(Ids playerIds);

  // ---- Friend requests to the player.
  static Call<proto::FriendApprovalList> ApprovalListAsync();
  static Call<proto::FriendRequestResult> RequestApproveAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestApproveAllAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestRejectAsync(Ids playerIds);
  static Call<proto::FriendRequestResult> RequestRejectAllAsync(Ids playerIds);
};

struct YellApi {
  static Call<proto::YellResult> SendAsync(std::span<const uint64_t> playerIds);
  static Call<proto::YellResult> SendAllAsync(std::span<const uint64_t> playerIds);
  static Call<proto::YellResult> ReceiveAsync(std::span<const uint64_t> playerIds);
};

struct BlockApi {
  static Call<proto::BlockList> ListAsync();
  static Call<proto::Nocontent> SetAsync(std::span<const uint64_t> playerIds);
  static Call<proto::Nocontent> RemoveAsync(std::span<const uint64_t> playerIds);
};

struct DirectMessageApi {
  static Call<proto::DirectMessageListResponse> GetDirectMessage();
  static Call<proto::Nocontent> ReadDirectMessage(uint64_t messageId);
};

}  // namespace net
