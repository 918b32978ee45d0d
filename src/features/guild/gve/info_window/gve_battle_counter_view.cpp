#include "features/guild/gve/info_window/gve_battle_counter_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/guild/gve/rules/gve_power_balance.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "proto/gvg.pb.h"

namespace guild {

void GvETopInfoWindowGuildView::Created() {
  subscriptions << guildIcon->ObserveOnTapButton().Subscribe([this](auto) { GuildUtils::JumpGuild(guildId); });
}

void GvETopInfoWindowGuildView::Setup(const GvEGuildInfo& guild, uint64_t tappedGuildId) {
  constexpr uint32_t kMostBoosts = 99;
  guildId = tappedGuildId;
  guildIcon->EnableButton(guildId != 0);
  guildName->SetText(guild.name);
  score->SetText(app::ToCommaString(static_cast<int64_t>(guild.ep)));
  boostCounter->SetText(app::Term("GvE/Boosts", std::min(guild.ptBoostNum, kMostBoosts)));
  rootAssultOrder->SetActive(guild.isAssultOrder);
  const assets::GuildSymbolData symbol{guild.symbol, guild.symbolFrame, guild.symbolFrameColor};
  if (guildIcon->IsNeedUpdate(symbol)) guildIcon->Load(symbol);
}

void PowerBalanceGaugeView::SetEnableGauge(bool isEnabled) {
  rootBattle->SetActive(isEnabled);
  rootAggregate->SetActive(!isEnabled);
}

void PowerBalanceGaugeView::SetScore(uint64_t own, uint64_t rival) {
  const float balance = PowerBalance(own, rival);
  playerGauge->SetFillAmount(std::max(balance, 0.f));
  opponentGauge->SetFillAmount(std::max(-balance, 0.f));
}

void GvETopInfoWindowBattleCounterView::UpdateView(const GvESchedule& schedule) {
  const auto& response = *schedule.GetGvETopResponse();
  const auto* const round = response.has_gve_round() ? &response.gve_round() : nullptr;
  UpdateView(GvEGuildInfo::GetSelf(response), GvEGuildInfo::GetRival(round, response.rival_guild()));
}

void GvETopInfoWindowBattleCounterView::UpdateView(const GvEGuildInfo& own, const GvEGuildInfo& rival) {
  playerGuild->Setup(own, 0);
  opponentGuild->Setup(rival, rival.guildId);
  gauge->SetScore(own.ep, rival.ep);
}

void GvETopInfoWindowBattleCounterView::SetEnableGauge(bool isEnabled) {
  gauge->SetEnableGauge(isEnabled);
  playerGuild->SetEnableScore(isEnabled);
  opponentGuild->SetEnableScore(isEnabled);
}

}  // namespace guild
