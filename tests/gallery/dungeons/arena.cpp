/*
 * Walks through the arena's pages, dialogs, tabs and a battle, and takes a picture at each stop.
 * EnterArena sets the time before it opens the scene and leaves the dialog of the last season up,
 * which ArenaPages pictures first. OpenArena also closes that dialog, so the other tests and the
 * way to arena_top begin on the bare page.
 */
#include "gallery/gallery.h"
#include "support/battle_entry.h"
#include "support/world_clock.h"
#include "world/referee/battles.h"

namespace dungeons {

namespace {

void EnterArena(Gallery& gallery) {
  support::SetTimeOfDay(gallery.world, {12, 0, 0});  // seasons change in the morning
  gallery.Open("arena_top");
}

void OpenArena(Gallery& gallery) {
  EnterArena(gallery);
  gallery.Press("closeButton");  // the best of the last season
}

const gallery::WayToScene arena("arena_top", &OpenArena);

TEST_F(Gallery, ArenaPages) {
  EnterArena(*this);
  Look("season_end");
  Press("closeButton");
  Look("top");
  Press("rankingButton");
  Look("ranking");
  Press("Guild/buttonTab");
  Look("guild");
}

TEST_F(Gallery, ArenaDialogs) {
  OpenArena(*this);
  const std::pair<const char*, const char*> dialogs[] = {
      {"arenaRankButton", "ranks"},   {"combatPowerDetailButton", "bonuses"}, {"historyButton", "history"},
      {"arenaBoostButton", "boosts"}, {"dailyRewardButton", "daily"},         {"activeButton", "opponents"}};
  for (const auto& [button, name] : dialogs) {
    // The buttons belong to the page, so each dialog is closed before the next one is opened.
    Press(button);
    Look(name);
    Press("closeButton");
  }
}

TEST_F(Gallery, ArenaTabs) {
  OpenArena(*this);
  Press("dailyRewardButton");
  Press("Season rewards/buttonTab");
  Look("season_rewards");
  Press("closeButton");
  Press("historyButton");
  Press("Your defences/buttonTab");
  Look("defences");
}

TEST_F(Gallery, ArenaBattle) {
  OpenArena(*this);
  player.Touch("activeButton");
  player.Touch("Cell0/selectButton");
  support::WaitForWave(*this, 1);
  player.Wait(2);
  // Stops the world's battles as well as the client's time, so that nothing moves on while the
  // picture is taken.
  world.Battles().isFrozen = true;
  loop.SetTimeScale(0);
  Look();
}

}  // namespace

}  // namespace dungeons
