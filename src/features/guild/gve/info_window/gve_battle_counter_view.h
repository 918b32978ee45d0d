// Both guilds of a round with their points, and a gauge of the lead between them.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/guild/gve/rules/gve_guild_info.h"

namespace guild {

class GvESchedule;

class GvETopInfoWindowGuildView : public engine::Component {
 public:
  // A tap on the symbol opens the guild `tappedGuildId`; 0 opens none.
  void Setup(const GvEGuildInfo& guild, uint64_t tappedGuildId);
  void SetEnableScore(bool isShown) { rootScore->SetActive(isShown); }

 private:
  void Created() override;

  engine::Ref<engine::Text> guildName{this, "guildName"};
  engine::Ref<common::GuildSymbolIconView> guildIcon{this, "guildIcon"};
  engine::Ref<engine::SceneObject> rootScore{this, "rootScore"}, rootAssultOrder{this, "rootAssultOrder"};
  engine::Ref<engine::Text> score{this, "score"}, boostCounter{this, "boostCounter"};
  uint64_t guildId = 0;
};

class PowerBalanceGaugeView : public engine::Component {
 public:
  void SetEnableGauge(bool isEnabled);  // disabled while points are counted
  void SetScore(uint64_t own, uint64_t rival);

 private:
  engine::Ref<engine::SceneObject> rootBattle{this, "rootBattle"}, rootAggregate{this, "rootAggregate"};
  engine::Ref<engine::Image> playerGauge{this, "playerGauge"}, opponentGauge{this, "opponentGauge"};
};

class GvETopInfoWindowBattleCounterView : public engine::Component {
 public:
  void UpdateView(const GvESchedule& schedule);
  void UpdateView(const GvEGuildInfo& own, const GvEGuildInfo& rival);
  void SetEnableGauge(bool isEnabled);

 private:
  engine::Ref<GvETopInfoWindowGuildView> playerGuild{this, "playerGuild"}, opponentGuild{this, "opponentGuild"};
  engine::Ref<PowerBalanceGaugeView> gauge{this, "gauge"};
};

}  // namespace guild
