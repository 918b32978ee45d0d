// The other players of the party, with buttons for friend requests if the server allows them.

#pragma once

#include "engine/ui/button.h"
#include "features/battle/results/pages/battle_result_page.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"

namespace battle {

class PartyMember : public engine::Component {
 public:
  void Show(const PartyMemberEntry& member);

 private:
  engine::Task<> RequestFriend(uint64_t playerId);

  engine::Ref<common::ThumbnailPlayerIconView> memberThumbnail{this, "memberThumbnail"};
  engine::Ref<engine::Text> memberName{this, "memberName"};
  engine::Ref<engine::Text> memberPower{this, "memberPower"};
  engine::Ref<engine::Button> friendRequestButton{this, "friendRequestButton"};
  engine::Ref<engine::SceneObject> requestSent{this, "requestSent"};
};

class PartyMembersPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::RefList<PartyMember> partyMembers{this, "partyMembers", 3};
};

}  // namespace battle
