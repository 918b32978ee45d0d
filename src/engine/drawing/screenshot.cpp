/*
 * Renders cameras into a picture in memory, then cuts, scales, encodes or saves it. TakePicture
 * points each camera at the same picture for the length of one render, so later cameras draw over
 * earlier ones. Pixels are stored row by row from the bottom, which the encoders have to turn
 * around. Scaling splits the rows among threads and waits for them, while drawing runs on the
 * calling thread.
 */
#include "engine/drawing/screenshot.h"

#include <SDL2/SDL_image.h>

#include <cmath>
#include <thread>

#include "engine/camera/camera.h"
#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/png_file.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/values/date_time.h"

namespace engine {
namespace {

using Pixels = std::vector<Color32>;
using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Fills a picture row by row, distributed over all processors.
template <class Row>
void ForEachRow(int rows, Row row) {
  // hardware_concurrency may return 0, hence the lower limit of 1. There are no more threads than
  // rows, and max keeps the limits in order for an empty picture.
  const int workers = std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, std::max(rows, 1));
  // Each jthread joins when the vector is destroyed, so the function returns after the last row,
  // and whatever `row` refers to outlives the threads.
  std::vector<std::jthread> threads;
  for (int worker = 0; worker < workers; ++worker) {
    threads.emplace_back([=] {
      // Neighbouring shares meet without gaps or overlaps, so no lock is needed: 10 rows for 4
      // workers give 0-1, 2-4, 5-6 and 7-9.
      for (int y = rows * worker / workers; y < rows * (worker + 1) / workers; ++y) row(y);
    });
  }
}

Pixels ScaleByPoint(const RenderTexture& old, int width, int height) {
  Pixels scaled(static_cast<size_t>(width) * static_cast<size_t>(height));
  ForEachRow(height, [&, width, height](int y) {
    // Rounds down to a source row, in 64 bits because the product may exceed an int. From 2 rows
    // to 4, the sources are 0, 0, 1, 1.
    const auto from = static_cast<size_t>(int64_t(old.height) * y / height) * static_cast<size_t>(old.width);
    for (int x = 0; x < width; ++x)
      scaled[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)] =
          old.pixels[from + static_cast<size_t>(int64_t(old.width) * x / width)];
  });
  return scaled;
}

// Bilinear scaling reads 2 × 2 pixels, so both sides need at least two.
Pixels ScaleSmoothly(const RenderTexture& old, int width, int height) {
  // Dividing by the new width keeps the last position below old.width - 1, so that x0 + 1 is still
  // a pixel. From 4 to 8 columns the step is 0.375, and column 7 reads at 2.625, between pixels 2
  // and 3.
  const float stepX = static_cast<float>(old.width - 1) / static_cast<float>(width);
  const float stepY = static_cast<float>(old.height - 1) / static_cast<float>(height);
  const auto at = [&old](int x, int y) {
    return Color::From(old.pixels[static_cast<size_t>(y) * static_cast<size_t>(old.width) + static_cast<size_t>(x)]);
  };
  Pixels scaled(static_cast<size_t>(width) * static_cast<size_t>(height));
  ForEachRow(height, [&, width](int row) {
    const float y = stepY * static_cast<float>(row);
    const int y0 = static_cast<int>(y);
    for (int column = 0; column < width; ++column) {
      const float x = stepX * static_cast<float>(column);
      const int x0 = static_cast<int>(x);
      // Mixes along x in two neighbouring rows, then along y between the results.
      const Color bottom = Lerp(at(x0, y0), at(x0 + 1, y0), x - static_cast<float>(x0));
      const Color top = Lerp(at(x0, y0 + 1), at(x0 + 1, y0 + 1), x - static_cast<float>(x0));
      scaled[static_cast<size_t>(row) * static_cast<size_t>(width) + static_cast<size_t>(column)] =
          Lerp(bottom, top, y - static_cast<float>(y0)).ToBytes();
    }
  });
  return scaled;
}

// Restores a camera's own target.
struct Redirected {
  Redirected(Camera& camera, RenderTexturePtr to)
      : camera(camera), before(std::exchange(camera.target, std::move(to))) {}
  // Runs even if rendering throws, so the camera never keeps the screenshot as its target.
  ~Redirected() { camera.target = before; }
  Redirected(const Redirected&) = delete;
  Redirected& operator=(const Redirected&) = delete;

  Camera& camera;
  RenderTexturePtr before;
};

RenderTexturePtr Cut(const RenderTexture& picture, const Rect& area) {
  // The corner is rounded down and the size up, then both are limited to the picture. In a picture
  // 100 wide, x = 90.5 and width = 20.2 give left = 90 and width = 10. An area outside yields an
  // empty picture.
  const int left = std::clamp(static_cast<int>(area.x), 0, picture.width);
  const int bottom = std::clamp(static_cast<int>(area.y), 0, picture.height);
  const int width = std::clamp(static_cast<int>(std::ceil(area.width)), 0, picture.width - left);
  const int height = std::clamp(static_cast<int>(std::ceil(area.height)), 0, picture.height - bottom);
  const auto part = std::make_shared<RenderTexture>(picture.name, width, height);
  for (int y = 0; y < height; ++y)
    std::copy_n(picture.pixels.begin() + int64_t(bottom + y) * picture.width + left, width,
                part->pixels.begin() + int64_t(y) * width);
  return part;
}

// Flips the picture, as SDL surfaces begin at the top. The surface shares its pixels.
SurfacePtr ToSurface(RenderTexture& picture) {
  const auto row = [&](int y) { return picture.pixels.begin() + int64_t(y) * picture.width; };
  // Swaps rows in place from both ends; the middle one of an odd number stays.
  for (int low = 0, high = picture.height - 1; low < high; ++low, --high)
    std::swap_ranges(row(low), row(low + 1), row(high));
  const int rowBytes = picture.width * static_cast<int>(sizeof(Color32));
  // SDL doesn't copy or free these pixels, so `picture` must outlive the surface and keep its
  // vector unchanged.
  SurfacePtr surface(SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                                                        rowBytes, SDL_PIXELFORMAT_RGBA32),
                     SDL_FreeSurface);
  if (!surface) throw Error(std::string("The picture can't be encoded: ") + SDL_GetError());
  return surface;
}

}  // namespace

void DrawIntoTarget(Camera& camera) {
  if (!camera.target || camera.target->pixels.empty()) return;
  Painter::Current().DrawIntoTarget(camera);
}

RenderTexturePtr TakePicture(const std::vector<Camera*>& cameras, const std::optional<Rect>& area) {
  const auto size = AppServices().screen.size;
  const auto picture = std::make_shared<RenderTexture>("screenshot", size.width, size.height);
  for (Camera* const camera : cameras) {
    // Null entries are allowed and skipped.
    if (!camera || !camera->Object().IsActiveInHierarchy()) continue;
    const Redirected redirected(*camera, picture);
    camera->Render();
  }
  if (!area) return picture;
  const glm::vec2 pixels(size.width, size.height), units = ScreenRect().Size();
  // Converts canvas units to pixels. If ScreenRect() is 1920 wide and the screen 960, x = 480
  // becomes 240.
  return Cut(*picture, Rect::Between(area->Min() / units * pixels, area->Max() / units * pixels));
}

void Resize(RenderTexture& picture, int width, int height, Scaling scaling) {
  if (width < 1 || height < 1) throw ArgumentOutOfRange("A picture has at least one pixel.", "size");
  if (picture.pixels.empty()) return;
  // With a side of one pixel there is no neighbour to mix with, so smooth scaling falls back to
  // points.
  const bool canMix = picture.width > 1 && picture.height > 1;
  picture.pixels = scaling == Scaling::Smooth && canMix ? ScaleSmoothly(picture, width, height)
                                                        : ScaleByPoint(picture, width, height);
  // The new size is set only now, since both scaling functions read the old one.
  picture.width = width;
  picture.height = height;
  ++picture.revision;
}

// Takes its own copy, because the JPEG path flips the pixels.
std::string Encode(RenderTexture picture, PictureFormat format) {
  constexpr int kJpegQuality = 75;
  if (format == PictureFormat::PNG) {
    return EncodePng(picture.width, picture.height, [&picture](int y) {
      const Color32* const first = &picture.At(0, y);
      return std::vector(first, first + picture.width);
    });
  }
  const auto surface = ToSurface(picture);
  // The upper limit for any encoder's output. Memory that isn't written isn't allocated.
  const size_t size = picture.pixels.size() * sizeof(Color32) * 2 + 4096;
  const auto bytes = std::make_unique_for_overwrite<char[]>(size);
  SDL_RWops* const file = SDL_RWFromMem(bytes.get(), static_cast<int>(size));
  // The 0 leaves the stream open, so that its position can be read afterwards as the length of the
  // file.
  const int result = IMG_SaveJPG_RW(surface.get(), file, 0, kJpegQuality);
  const auto length = SDL_RWtell(file);
  // Closed before the check, so that a failure doesn't leak the stream.
  SDL_RWclose(file);
  if (result != 0 || length <= 0) throw Error(std::string("The picture can't be encoded: ") + IMG_GetError());
  return {bytes.get(), static_cast<size_t>(length)};
}

std::optional<std::filesystem::path> SaveScreenshot(const RenderTexture& picture, const std::string& directory,
                                                    std::string_view name, PictureFormat format) {
  if (directory.empty() || picture.pixels.empty()) return std::nullopt;
  const auto stamp = DateTime::LocalNow().ToString("yyyyMMdd_HHmmssff");
  const auto file = AppFolders().persistent / directory /
                    (std::string(name) + stamp + (format == PictureFormat::PNG ? ".png" : ".jpg"));
  try {
    // Encoding and writing are both inside the try: a failed screenshot is reported by an empty
    // result, not by an exception.
    ReplaceFile(file, Encode(picture, format));
    return file;
  } catch (const std::exception& problem) {
    LogError(std::string("The screenshot is lost. ") + problem.what());
    return std::nullopt;
  }
}

}  // namespace engine
