#include "features/social/party_menu/members/party_member_label.h"

#include "app/text/localized_format_string.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/summaries/player_summaries.h"
#include "net/api/guild_api.h"
#include "proto/guild.pb.h"
#include "schema/enumeration.h"

namespace social {

void PartyMemberLabel::Created() {
  RunOn(icon->ObserveOnTapButton(), [this] { return PlayerProfileDialogLauncher::Launch(playerId); });
}

void PartyMemberLabel::Set(const MemberSummary& summary, Action action) {
  const proto::PlayerSummary& player = *summary->player;
  playerId = player.player_id();
  member->SetActive(true);
  if (vacancy) vacancy->SetActive(false);
  icon->LoadPlayer(assets::ThumbnailPlayerData::From(player));
  leaderIcon->SetActive(summary->isPartyLeader);
  nickname->SetText(player.nickname());
  if (comment) comment->SetText(player.comment());
  if (guild) {
    guild->Object().SetActive(summary->guild->guild_id() != 0);
    guild->Setup(summary->guild->name(), assets::GuildSymbolData::FromSummary(*summary->guild),
                 schema::Known<net::GuildMemberType>(player.guild_member_type()));
  }
  if (online) {
    online->Object().SetActive(!player.login_at().empty());
    if (!player.login_at().empty()) online->Setup(player.login_at());
  }
  power->SetValue(player.power());

  if (!button) return;
  static constexpr const char* kTerms[] = {
      "", "Party/Exile", "Party/Appoint", "Party/Select", "Party/Deselect", "Party/Joined"};
  button->Object().SetActive(action != Action::None);
  if (action != Action::None) button->SetText(app::Term(kTerms[static_cast<size_t>(action)]));
}

void PartyMemberLabel::SetEmpty() {
  playerId = 0;
  member->SetActive(false);
  if (vacancy) vacancy->SetActive(true);
}

rx::Observable<uint64_t> PartyMemberLabel::ObserveAction() const {
  return button->ObserveClick().Select([this](auto) { return playerId; });
}

}  // namespace social
