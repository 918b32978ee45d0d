/*
 * Shows a player's movie as a texture, decoding on a worker. LateUpdate never waits: while a
 * picture is being decoded it returns, and afterwards it requests whichever frame is due, so late
 * ones are skipped. A decoder thus has one job at a time.
 */
#include "engine/sound/movie_surface.h"

#include "engine/sound/movie_file.h"
#include "engine/task/waits.h"

namespace engine {
namespace {

// Returns the problem as text, empty on success, for ShowDecoded to pass on to the player.
std::string Decode(MovieDecoder& decoder, int64_t frame, Bitmap& picture) {
  try {
    decoder.Decode(frame, picture);
    return {};
  } catch (const std::exception& problem) {
    return problem.what();
  }
}

}  // namespace

void MovieSurface::LateUpdate() {
  if (player.Movie() != movie) Open();
  if (!movie) return;
  if (decoding && !decoding.IsDone()) return;
  if (decoding) ShowDecoded();
  if (player.Status() != MovieStatus::Playing || player.Frame() == frame) return;
  frame = player.Frame();
  // The job shares the decoder and bitmap, so Open can replace both meanwhile.
  decoding = OnWorker([decoder = decoder, frame = frame, picture = next] { return Decode(*decoder, frame, *picture); });
}

// Drops the previous movie, including a picture that a worker still decodes.
void MovieSurface::Open() {
  movie = player.Movie();
  decoding = {};
  frame = -1;
  SetTexture(nullptr);
  if (!movie) return;
  decoder = std::make_shared<MovieDecoder>(movie);
  next = std::make_shared<Bitmap>("movie", movie->width, movie->height);
  shown = std::make_shared<Bitmap>("movie", movie->width, movie->height);
}

void MovieSurface::ShowDecoded() {
  const std::string problem = std::exchange(decoding, {}).Get();
  if (!problem.empty()) return player.Fail(problem);
  // The worker next writes into the bitmap that was shown before.
  std::swap(next, shown);
  ++shown->revision;
  SetTexture(shown);
}

void MovieSurface::BuildMesh(UiMesh& mesh, const Rect& place) const {
  if (Texture()) RawImage::BuildMesh(mesh, place);
}

}  // namespace engine
