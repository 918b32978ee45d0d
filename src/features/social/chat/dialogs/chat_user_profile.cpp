#include "features/social/chat/dialogs/chat_user_profile.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "net/api/guild_api.h"
#include "proto/guild.pb.h"
#include "schema/enumeration.h"

namespace social {
void ChatUserProfile::Created() {
  const auto taps = thumbnail->ObserveOnTapButton().Where(
      [this](auto) { return data && data->player->player_id() != OwnPlayerId(); });
  RunOn(taps, [this] { return PlayerProfileDialogLauncher::Launch(data->player->player_id()); });
}

void ChatUserProfile::SetPlayerSummaryData(const Summary& value) {
  data = value;
  const proto::PlayerSummary& player = *data->player;
  thumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(player));
  nicknameText->SetText(player.nickname());
  jobText->SetText(app::Term("Chat/JobOfAuthor", data->JobName(), player.job_level()));
  commentText->SetText(player.comment());
  powerView->SetValue(player.power());
  const bool isOwn = player.player_id() == OwnPlayerId();
  onlineStatus->Object().SetActive(isOwn || !player.login_at().empty());
  if (isOwn)
    onlineStatus->Setup(app::AppDateTime::Now());
  else if (!player.login_at().empty())
    onlineStatus->Setup(player.login_at());
  const bool hasGuild = data->guild->guild_id() != 0;
  guildInfoView->Object().SetActive(hasGuild);
  if (!hasGuild) return;
  guildInfoView->Setup(data->guild->name(), assets::GuildSymbolData::FromSummary(*data->guild),
                       schema::Known<net::GuildMemberType>(player.guild_member_type()));
}

}  // namespace social
