// Decodes the first pictures and the sound of movies.

#include "engine/io/files.h"
#include "engine/sound/movie_file.h"
#include "support/fuzzer.h"

// Parses a movie, decodes its sound, and then decodes pictures in order into one bitmap that has
// the movie's own size.
std::vector<std::string> fuzz::Seeds() { return {engine::ReadFile("tests/engine/sound/short.webm").value()}; }

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  constexpr int64_t kFrames = 4;
  const auto movie = engine::MovieFile::Parse(input);
  engine::DecodeSound(*movie);
  engine::MovieDecoder decoder(movie);
  engine::Bitmap picture("movie", movie->width, movie->height);
  // Asks for the frames 0 to 3 without checking how many the movie has.
  for (int64_t frame = 0; frame < kFrames; ++frame) decoder.Decode(frame, picture);
}
