// Turns the player's data into the states of BadgePolling, from the first arrival at the hub to the soft reset. A
// feature with a badge adds a row to the table in the source.

#pragma once

#include <optional>

#include "app/singleton.h"
#include "engine/rx/disposable.h"
#include "features/guild/hall/rules/guild_badge.h"

namespace home {

class MainMenuBadgesUpdater : public app::Singleton<MainMenuBadgesUpdater> {
 public:
  static void Setup() { Instance(); }

  MainMenuBadgesUpdater();

  // As the mission screen sees it: whether a personal mission of the guild can be accepted or rewarded.
  void SetGuildMissionBadge(bool isOn);

 private:
  void ShowGuildBadge() const;

  std::optional<guild::GuildBadge> guildBadge;  // none before the first reply about the guild
  rx::CompositeDisposable subscriptions;
};

}  // namespace home
