// The pictures of README.md, which scripts/pictures puts into docs/pictures.

#include "engine/scene/scene_world.h"
#include "figures/models/face_controller.h"
#include "gallery/gallery.h"
#include "game/past_play.h"
#include "scene/navigation/transition.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

namespace {

void OpenAllEyes() {
  for (const auto& root : engine::SceneWorld::Current().roots) {
    for (auto* const face : root->GetAllInChildren<figures::FaceController>()) {
      face->SetAutomaticPatterns(0, 0);
      face->SetTimeScale(0);
    }
  }
}

// The game as the first ./run shows it.
struct Readme : Gallery {
  Readme() : Gallery({.additions = "data/world/seasoned"}) { others << game::RecallPastPlay(); }
};

TEST_F(Readme, Hub) {
  Open("field_normal");
  player.CloseArrivals();
  player.Wait(3.5);
  OpenAllEyes();
  Look();
}

// The boss stands behind the player, who strikes down the last of its helpers.
TEST_F(Readme, Battle) {
  Open("field_normal");
  support::OpenBattle(*this);
  for (const int wave : {2, 3}) {
    world.Battles().WinWave();
    support::WaitForWave(*this, wave);
  }
  const auto enemies = support::RunningBattle()->Parts().Enemies();
  const auto hasFallen = [](const auto& enemy) { return enemy->Data().hp.DisplayRatio() == 0; };
  player.WaitUntil([&] { return std::ranges::count_if(enemies, hasFallen) == 2; }, "the last helper");
  player.Wait(0.1);
  loop.SetTimeScale(0);
  Look();
}

TEST_F(Readme, Deck) {
  Open("field_normal");
  player.CloseArrivals();
  scene::Transition::Jump("character_deck");
  player.Settle();
  Look();
}

}  // namespace
