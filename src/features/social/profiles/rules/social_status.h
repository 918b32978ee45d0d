// How the player and the owner of a profile relate, and what that allows. Changes are written into the profile's
// record, which lives as long as its dialog.

#pragma once

namespace proto {
class PlayerDetail;
}

namespace social {

enum class FriendState { None, Request, Approval, Friend };  // Approval: the other one has asked

class SocialStatus {
 public:
  explicit SocialStatus(proto::PlayerDetail& detail) : detail(detail) {}

  FriendState GetFriendState() const;
  bool IsBlocking() const;  // the player blocks the other one, not the reverse
  bool CanGuildInvite() const;
  bool CanPartyInvite() const;

  void Update(const proto::PlayerDetail& latest);  // what the other one has done meanwhile
  void Block();                                    // friends stay friends
  void Unblock();
  void FriendRequest();
  void FriendRequestRemove();
  void FriendApprove();
  void FriendInsulate();
  void GuildInvite();

 private:
  proto::PlayerDetail& detail;
};

}  // namespace social
