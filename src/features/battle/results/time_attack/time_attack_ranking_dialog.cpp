/*
 * Shows a ranking by clear time in a dialog, with the local player's result above a list of
 * players. Open passes the ranking to Setup, which fills the header and gives the scroll view a
 * callback for its cells. The callback formats each time and hands the player to a
 * TimeAttackRankingNodeView. Nothing is requested here except what the icons and the profile load,
 * so the ranking must be complete before Open.
 */
#include "features/battle/results/time_attack/time_attack_ranking_dialog.h"

#include "features/battle/results/rules/time_attack_util.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "pmaster/contents.pb.h"
#include "proto/common.pb.h"
#include "proto/guild.pb.h"
#include "schema/enumeration.h"

namespace battle {

void TimeAttackRankingNodeView::Created() {
  // The handler reads `playerId` at the tap, not now, so a cell opens the profile of the player it
  // was last given.
  RunOn(thumbnailPlayerIcon->ObserveOnTapButton(),
        [this] { return social::PlayerProfileDialogLauncher::Launch(playerId); });
}

void TimeAttackRankingNodeView::Set(const TimeAttackRankingPlayer& player, const std::string& score) {
  // A player without a summary still gets a row, with an empty name and comment. The default
  // instance lives as long as the program, so the reference stays valid.
  const auto& summary = player.summary->player ? *player.summary->player : proto::PlayerSummary::default_instance();
  const auto& guild = *player.summary->guild;
  playerId = player.playerId;
  rank->SetText(TimeAttackUtil::ToRankString(player.rank));
  time->SetText(score);
  thumbnailPlayerIcon->LoadPlayer(assets::ThumbnailPlayerData::From(summary));
  playerName->SetText(summary.nickname());
  playerComment->SetText(summary.comment());
  // Set in both directions, so a cell that last showed a player without a guild gets its guild
  // view back. A guild id of 0 means no guild.
  guildInfoView->Object().SetActive(guild.guild_id() != 0);
  if (guild.guild_id() == 0) return;
  guildInfoView->Setup(guild.name(), assets::GuildSymbolData::FromSummary(guild),
                       schema::Known<net::GuildMemberType>(summary.guild_member_type()));
}

rx::Disposable TimeAttackRankingDialog::Open(const pmaster::ContentsRanking& contentsRanking,
                                             const TimeAttackRanking& data) {
  // The callback owns its copy of the ranking and the number of places, so it doesn't depend on
  // the caller's references.
  return ui::OpenClosable<TimeAttackRankingDialog>(
      [data, digits = contentsRanking.score_decimal_place()](auto& view) { view.Setup(data, digits); });
}

void TimeAttackRankingDialog::Setup(const TimeAttackRanking& data, uint32_t minorityDigit) {
  // A local player without a result has 0 in both fields, which gives "-" for the rank and dashes
  // for the time.
  playerRank->SetText(TimeAttackUtil::ToRankString(data.rank));
  playerTime->SetText(TimeAttackUtil::ToTimeString(data.time, minorityDigit));
  scrollView->UseCells<TimeAttackRankingNodeView>();
  // The callback keeps its own copy of the players, because cells may be filled after Setup has
  // returned and `data` is gone. The count comes from the same list, so an index below it is
  // valid.
  scrollView->ResetList(static_cast<int>(data.players.size()),
                        [players = data.players, minorityDigit](engine::SceneObject& cell, int index) {
                          const auto& player = players[size_t(index)];
                          cell.Get<TimeAttackRankingNodeView>()->Set(
                              player, TimeAttackUtil::ToTimeString(static_cast<int64_t>(player.time), minorityDigit));
                        });
}

}  // namespace battle
