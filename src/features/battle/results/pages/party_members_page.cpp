#include "features/battle/results/pages/party_members_page.h"

#include "app/text/localized_format_string.h"
#include "features/battle/results/widgets/number_format.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "net/api/friend_api.h"
#include "proto/social.pb.h"
#include "ui/dialogs/show_rows.h"
#include "ui/messages/general_message.h"

namespace battle {

void PartyMember::Show(const PartyMemberEntry& member) {
  memberThumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(member.summary));
  memberName->SetText(member.summary.nickname());
  memberPower->SetText(Separated(member.summary.power()));
  friendRequestButton->Object().SetActive(member.canAddFriend);
  RunOn(memberThumbnail->ObserveOnTapButton(),
        [id = member.summary.player_id()] { return social::PlayerProfileDialogLauncher::Launch(id); });
  RunOn(friendRequestButton->ObserveClick(), [this, id = member.summary.player_id()] { return RequestFriend(id); });
}

engine::Task<> PartyMember::RequestFriend(uint64_t playerId) {
  const std::array ids{playerId};
  const auto reply = co_await net::FriendApi::RequestSendAsync(ids);
  if (reply->error().code() != 0)
    co_return ui::GeneralMessage::Instance().PostFront(app::Term("Friend/MessageFriendRequestError"));
  friendRequestButton->Object().SetActive(false);
  requestSent->SetActive(true);
}

PageFlow PartyMembersPage::Setup(const BattleResultModel& model) {
  auto members = model.partyMembers;
  members.resize(std::min(members.size(), partyMembers.size()));
  ui::ShowRows(partyMembers, members);
  return PageFlow::OwnScreenIf(model.HasParty());
}

}  // namespace battle
