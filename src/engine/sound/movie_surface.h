// A widget that shows a movie. It is invisible until the first picture is decoded.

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
  std::shared_ptr<Bitmap> next, shown;  // a worker writes `next` while `shown` is drawn
  Task<std::string> decoding;           // returns an error message, or an empty text
  int64_t frame = -1;                   // the last frame that was requested
};

}  // namespace engine
