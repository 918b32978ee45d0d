/*
 * Plays a battle wave by wave and captures it after waves two and three, at victory and on
 * retreat. OpenFrozenBattle is both the registered way to the scene "battle" and the start of the
 * two tests, so they share one starting state.
 */
#include "gallery/gallery.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

void OpenFrozenBattle(Gallery& gallery) {
  gallery.Open("field_normal");
  // Set before the battle opens, so the flag already holds when the battle starts.
  gallery.world.Battles().isFrozen = true;
  support::OpenBattle(gallery);
  support::WaitForWave(gallery, 1);
}

const gallery::WayToScene wayToBattle("battle", OpenFrozenBattle);
// battle_journey_test.cpp plays this one.
const gallery::WayToScene wayToWarBattle("battle_gvg", nullptr);

TEST_F(Gallery, BattleToItsVictory) {
  OpenFrozenBattle(*this);
  for (const int wave : {2, 3}) {
    world.Battles().WinWave();
    support::WaitForWave(*this, wave);
    Look("wave" + std::to_string(wave));
  }
  world.Battles().WinWave();
  // No further wave follows the last one, so the victory is recognised by the enemy list running
  // empty.
  player.WaitUntil([] { return support::RunningBattle()->Parts().Enemies().empty(); });
  Look("victory");
}

TEST_F(Gallery, BattleRetreat) {
  OpenFrozenBattle(*this);
  Press("optionView/menuButton");
  Press("positiveButton");
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Tap to continue") > 0; });
  Look();
}

}  // namespace
}  // namespace battle
