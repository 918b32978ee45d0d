#include "engine/camera/camera.h"
#include "engine/drawing/screenshot.h"
#include "gallery/gallery.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

TEST_F(Gallery, BattleFromStartToVictory) {
  const auto isShown = [](const std::string& text) { return std::ranges::count(journey::VisibleTexts(), text) > 0; };
  const auto lookAfter = [&](double seconds, const std::string& detail) {
    player.Wait(seconds);
    world.Battles().isFrozen = true;
    loop.SetTimeScale(0);
    Look(detail);
    loop.SetTimeScale(1);
    world.Battles().isFrozen = false;
  };

  Open("field_normal");
  support::OpenBattle(*this);
  player.WaitUntil([&] { return isShown("Battle Start"); }, "the banner");
  lookAfter(0.3, "start");

  support::WaitForWave(*this, 1);
  const auto enemies = support::RunningBattle()->Parts().Enemies();
  const auto isHurt = [](const auto& enemy) { return enemy->Data().hp.DisplayRatio() < 1; };
  player.WaitUntil([&] { return std::ranges::any_of(enemies, isHurt); }, "a hit");
  lookAfter(0.15, "hit");

  for (const int wave : {2, 3}) {
    world.Battles().WinWave();
    support::WaitForWave(*this, wave);
  }
  lookAfter(3, "boss");

  world.Battles().WinWave();
  player.WaitUntil([&] { return isShown("Victory"); }, "the victory");
  lookAfter(0.5, "victory");

  // The result shows the battle's last picture.
  const rx::Guard drawing(
      [before = std::exchange(engine::CameraDrawing(), engine::DrawIntoTarget)] { engine::CameraDrawing() = before; });
  player.WaitUntil([&] { return isShown("Tap to continue"); }, "the result");
  lookAfter(0.3, "result");
}
