// The scene "movie": plays a movie, which the player may skip, then opens the scene in its MovieArgs.

#pragma once

#include "scene/args/story_args.h"
#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
class MovieSurface;
}  // namespace engine

namespace ui {

class MovieRootBehaviour : public scene::RootBehaviour {
 public:
  MovieRootBehaviour();
  ~MovieRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> LoadMovie(scene::MovieArgs args);
  engine::Task<> PlayAndLeave(scene::Scene& scene, scene::MovieArgs args);
  engine::Task<> AskToSkip();

  engine::Ref<engine::MovieSurface> movieController{this, "movieController"};
  engine::Ref<engine::Button> closeButton{this, "closeButton"};
};

}  // namespace ui
