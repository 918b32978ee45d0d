// Shows both guilds' scores and the lead of one of them. The own guild is on the left.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

class PowerBalanceGauge : public engine::Component {
 public:
  void Initialize(const War& war, eTeam own);
  void ChangeBattleScore(const War& war, eTeam own);

 private:
  engine::Ref<engine::Text> playerGuildName{this, "playerGuildName"}, opponentGuildName{this, "opponentGuildName"};
  engine::Ref<common::GuildSymbolIconView> playerGuildSymbolIconView{this, "playerGuildSymbolIconView"};
  engine::Ref<common::GuildSymbolIconView> opponentGuildSymbolIconView{this, "opponentGuildSymbolIconView"};
  engine::Ref<engine::Text> playerScore{this, "playerScore"}, opponentScore{this, "opponentScore"};
  engine::Ref<engine::Image> playerLine{this, "playerLine"}, opponentLine{this, "opponentLine"};
};

}  // namespace gvg
