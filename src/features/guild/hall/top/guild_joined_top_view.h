// The menu of the player's own guild.

#pragma once

#include "engine/ui/button.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_badge.h"
#include "features/guild/hall/top/guild_event_view.h"
#include "ui/buttons/badge_view.h"

namespace guild {

class GuildJoinedTopView : public engine::Component {
 public:
  // Call it when the guild is loaded (app::GuildContext).
  void Start(std::shared_ptr<GuildJoinedTopArgs> arg);

  engine::Task<> OpenSetting();

 private:
  void ConnectButtons();
  void ShowMenu(bool isShown);
  void ShowBadges(const GuildBadge& badge);
  void ShowEvents();
  engine::Task<> Welcome(std::shared_ptr<GuildJoinedTopArgs> arg);
  engine::Task<> ReceiveLoginReward();

  engine::Ref<engine::SceneObject> shortcuts{this, "shortcuts"}, menu{this, "menu"};
  engine::Ref<engine::Button> buttonMenuOpen{this, "buttonMenuOpen"}, buttonCloseMenu{this, "buttonCloseMenu"};
  engine::Ref<engine::Button> buttonGuildMember{this, "buttonGuildMember"},
      buttonGuildCastle{this, "buttonGuildCastle"}, buttonGuildMission{this, "buttonGuildMission"},
      buttonGuildAchievements{this, "buttonGuildAchievements"}, buttonRanking{this, "buttonRanking"},
      buttonGuildShop{this, "buttonGuildShop"}, buttonGuildWarehouse{this, "buttonGuildWarehouse"},
      buttonGuildHistory{this, "buttonGuildHistory"}, buttonGuildDungeon{this, "buttonGuildDungeon"},
      buttonHolyBeast{this, "buttonHolyBeast"}, buttonWar{this, "buttonWar"},
      buttonWarTraining{this, "buttonWarTraining"};
  engine::Ref<engine::Button> buttonGuildSymbol{this, "buttonGuildSymbol"},
      buttonGuildSetting{this, "buttonGuildSetting"}, buttonLogin{this, "buttonLogin"},
      buttonContribution{this, "buttonContribution"};
  engine::Ref<ui::BadgeView> badgeMenu{this, "badgeMenu"}, badgeMenuCastle{this, "badgeMenuCastle"},
      badgeMenuMission{this, "badgeMenuMission"}, badgeMenuWeeklyMission{this, "badgeMenuWeeklyMission"},
      badgeMenuLogin{this, "badgeMenuLogin"}, badgeMember{this, "badgeMember"}, badgeShop{this, "badgeShop"};
  engine::RefList<GuildEventView> events{this, "events", kGuildEvents};
  engine::Ref<engine::SceneObject> leaderMark{this, "leaderMark"}, warMark{this, "warMark"},
      iconEventGuildDungeon{this, "iconEventGuildDungeon"};
  rx::SerialDisposable backKey;  // the back key closes the menu
  uint32_t fightPower = 0;       // combat power as a member
};

}  // namespace guild
