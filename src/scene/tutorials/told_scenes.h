// Tutorials that are only told: a story and a movie.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "tutorial_adventure", with an AdventureArg. Its stage counts as cleared before the player goes on.
class TutorialAdventure : public Scene {
 public:
  using Scene::Scene;
  rx::Observable<TransitionArg> ObserveTransition() override;
};

// "tutorial_movie_hometown": nobody leaves it by the back key.
class MovieHometown : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  rx::Observable<TransitionArg> ObserveTransition() override;
};

}  // namespace scene
