// The part of a screen that shows a movie. It is hidden until there is a picture.

#pragma once

#include "engine/sound/movie_player.h"
#include "engine/task/task.h"
#include "engine/ui/image.h"

namespace engine {

struct Bitmap;
class MovieDecoder;

class MovieSurface : public RawImage {
 public:
  MoviePlayer player;

 protected:
  void LateUpdate() override;
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

 private:
  void Open();
  void ShowDecoded();

  std::shared_ptr<const MovieFile> movie;
  std::shared_ptr<MovieDecoder> decoder;
  std::shared_ptr<Bitmap> next, shown;  // one is written while the other is seen
  Task<std::string> decoding;           // by a worker; its result is a problem, if there was one
  int64_t frame = -1;                   // the last one that was asked for
};

}  // namespace engine
