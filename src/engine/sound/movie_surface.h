// The part of a screen that shows a movie.

#pragma once

#include "engine/sound/movie_player.h"
#include "engine/ui/image.h"

namespace engine {

class MovieSurface : public RawImage {
 public:
  MoviePlayer player;

 protected:
  void LateUpdate() override;

 private:
  std::string shownStill;
};

}  // namespace engine
