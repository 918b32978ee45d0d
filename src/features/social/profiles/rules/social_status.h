// The relation between the player and the owner of a profile, and the actions that it allows. Changes are written to
// the profile's record, which lives as long as its dialog.

#pragma once

namespace proto {
class PlayerDetail;
}

namespace social {

enum class FriendState { None, Request, Approval, Friend };  // Approval means that the other player has sent a request

class SocialStatus {
 public:
  explicit SocialStatus(proto::PlayerDetail& detail) : detail(detail) {}

  FriendState GetFriendState() const;
  bool IsBlocking() const;  // the player blocks the other one; the reverse isn't included
  bool CanGuildInvite() const;
  bool CanPartyInvite() const;

  void Update(const proto::PlayerDetail& latest);  // applies changes made by the other player
  void Block();                                    // doesn't end a friendship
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
