#include "features/gvg/field/hud/power_balance_gauge.h"

#include "engine/text/format.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/result/result_rules.h"

namespace gvg {

void PowerBalanceGauge::Initialize(const War& war, eTeam own) {
  const GuildInfo &guild = war.TeamOf(own).guildInfo, &other = war.TeamOf(Opponent(own)).guildInfo;
  playerGuildName->SetText(guild.name);
  opponentGuildName->SetText(other.name);
  playerGuildSymbolIconView->Load(guild);
  opponentGuildSymbolIconView->Load(other);
  playerScore->SetColor(HpColor(own));
  opponentScore->SetColor(HpColor(Opponent(own)));
  playerLine->SetColor(HpColor(own));
  opponentLine->SetColor(HpColor(Opponent(own)));
}

void PowerBalanceGauge::ChangeBattleScore(const War& war, eTeam own) {
  const int score = war.TeamOf(own).battleScore, other = war.TeamOf(Opponent(own)).battleScore;
  playerScore->SetText(engine::Format("{0:#,0}", score));
  opponentScore->SetText(engine::Format("{0:#,0}", other));
  const float lead = LeadShare(score, other);
  playerLine->SetFillAmount(score > other ? lead : 0);
  opponentLine->SetFillAmount(other > score ? lead : 0);
}

}  // namespace gvg
