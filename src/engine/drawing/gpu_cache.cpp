#include "engine/drawing/gpu_cache.h"

#include <cmath>

#include "engine/graphics/image_file.h"
#include "engine/graphics/model_texture.h"
#include "engine/graphics/painted_texture.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "engine/task/workers.h"
#include "engine/ui/drawn_texture.h"

namespace engine {
namespace {

constexpr double kSecondsToKeepATexture = 10;
constexpr std::chrono::duration<double> kLongestWait{0.25};  // in a frame, for all SVGs together
constexpr float kLargestRaster = 2048;                       // supported by every device

// The zoom is rounded to steps, so that an animated size doesn't rasterise the picture in every frame. Bitmaps are only
// halved.
glm::ivec2 RasterSize(const Texture& texture, float zoom, bool isBitmap) {
  const float stepsPerDoubling = isBitmap ? 1 : 3;
  const float wanted = std::clamp(zoom > 0 ? zoom : 1, 1 / 64.f, isBitmap ? 1.f : 64.f);
  const float stepped = std::exp2(std::ceil(std::log2(wanted) * stepsPerDoubling - 0.3f) / stepsPerDoubling);
  const glm::vec2 size(texture.width, texture.height);
  return glm::max(glm::round(size * std::min(stepped, kLargestRaster / std::max(size.x, size.y))), 1.f);
}

bool IsModel(const Texture& texture) { return dynamic_cast<const ModelTexture*>(&texture) != nullptr; }

// Tells whether drawing a picture may take longer than a frame.
bool TakesLong(const Texture& texture, glm::ivec2 size) {
  constexpr double kFewPixels = 2e6;
  const auto* const drawing = dynamic_cast<const VectorTexture*>(&texture);
  return drawing ? drawing->PixelsToFill(size.x, size.y) > kFewPixels : IsModel(texture);
}

std::future<std::optional<Bitmap>> DrawOnWorker(const TexturePtr& texture, glm::ivec2 size) {
  const auto draw = std::make_shared<std::packaged_task<std::optional<Bitmap>()>>(
      [texture, size] { return Rasterize(*texture, size.x, size.y); });
  auto drawing = draw->get_future();
  const auto run = [draw] { (*draw)(); };
  IsModel(*texture) ? RunOnWorker(run) : RunOnUrgentWorker(run);
  return drawing;
}

}  // namespace

void GpuCache::BeginFrame(bool waitsForModels) {
  this->waitsForModels = waitsForModels;
  patience = kLongestWait;
  now = FrameLoop::Current().Time().unscaled;
  // The atlas can't free single pictures: it starts anew once it is larger than one frame needed.
  if (std::exchange(atlasIsFresh, false)) pagesNeeded = std::max(kPagesToFill, atlas.Pages());
  if (atlas.Pages() > pagesNeeded) {
    atlas.Clear();
    glyphs.clear();
    atlasIsFresh = true;
  }
  std::erase_if(pictures, [this](const auto& known) {
    const Uploaded& entry = known.second;
    const bool isOld = !entry.isOnlyCopy && entry.lastShown + kSecondsToKeepATexture < now;
    return entry.original.expired() || (entry.own || entry.drawing.valid() ? isOld : atlasIsFresh);
  });
  const auto isOrphan = [](const auto& known) { return known.second.original.expired(); };
  std::erase_if(meshes, isOrphan);
  std::erase_if(targets, isOrphan);
}

std::optional<TextureRegion> GpuCache::Picture(const TexturePtr& texture, float zoom, Sampling sampling) {
  if (!texture || texture->width < 1 || texture->height < 1) return std::nullopt;
  if (const auto live = targets.find(texture.get()); live != targets.end()) return live->second.copy->Picture();
  // A plain Texture has no pixels.
  if (const Texture& given = *texture; typeid(given) == typeid(Texture)) return std::nullopt;
  const auto* const bitmap = dynamic_cast<const Bitmap*>(texture.get());
  const glm::ivec2 size = RasterSize(*texture, zoom, bitmap != nullptr);
  Uploaded& entry = pictures[{texture.get(), size.x, size.y, sampling}];
  entry.lastShown = now;
  const uint32_t revision = bitmap ? bitmap->revision : 0;
  const bool isNew = entry.original.expired() || entry.revision != revision;
  if (!isNew && !entry.drawing.valid()) return entry.slot.region;

  // Upload the pixels of a Bitmap without a copy: a film changes them in every frame.
  if (bitmap && size == glm::ivec2(bitmap->width, bitmap->height)) {
    Upload(entry, *bitmap, sampling);
    entry.original = texture;
    entry.revision = revision;
    return entry.slot.region;
  }

  std::optional<Bitmap> pixels;
  if (const auto* const shapes = dynamic_cast<const DrawnTexture*>(texture.get())) {
    pixels = drawShapes(*shapes, size.x, size.y);
  } else if (waitsForModels || !TakesLong(*texture, size)) {
    pixels = Rasterize(*texture, size.x, size.y);
  } else {
    if (isNew) entry.drawing = DrawOnWorker(texture, size);
    entry.original = texture;
    // Most SVGs are done within a frame, and would flicker if they came later.
    const bool isAwaited = isNew && !IsModel(*texture);
    if (!IsDone(entry.drawing, isAwaited ? patience : patience.zero())) return StandIn(*texture);
    pixels = entry.drawing.get();
    // Keep it out of the atlas, as it would be missing for some frames whenever that starts anew.
    if (pixels) entry.own = std::make_unique<GpuTexture>(pixels->width, pixels->height, sampling);
  }
  if (!pixels) return std::nullopt;
  Upload(entry, *pixels, sampling);
  entry.drawing = {};
  entry.original = texture;
  entry.revision = revision;
  entry.isOnlyCopy = dynamic_cast<const PaintedTexture*>(texture.get()) != nullptr;
  return entry.slot.region;
}

bool GpuCache::IsDone(const Drawing& drawing, Seconds longestWait) {
  const auto start = std::chrono::steady_clock::now();
  const bool isDone = drawing.wait_for(longestWait) == std::future_status::ready;
  patience -= std::chrono::steady_clock::now() - start;
  return isDone;
}

// Returns the picture at another size, for instance while a window is resized; otherwise nothing is shown until it is
// ready.
TextureRegion GpuCache::StandIn(const Texture& texture) {
  const auto first = pictures.lower_bound({&texture, 0, 0, Sampling::Clamped});
  for (auto other = first; other != pictures.end() && std::get<0>(other->first) == &texture; ++other) {
    Uploaded& entry = other->second;
    if (entry.drawing.valid() || entry.original.expired()) continue;
    entry.lastShown = now;
    return entry.slot.region;
  }
  if (!clear) {
    clear.emplace(1, 1, Sampling::Clamped).Write(0, 0, Bitmap("clear", 1, 1));
    ++uploads;  // it may have got the name of a texture that was just deleted
  }
  return {clear->Name()};
}

void GpuCache::Upload(Uploaded& entry, const Bitmap& bitmap, Sampling sampling) {
  ++uploads;
  if (entry.slot.page) return Atlas::Write(entry.slot, bitmap, Atlas::Rim::Repeated);
  const bool isSmall = std::max(bitmap.width, bitmap.height) <= Atlas::kLargestSide;
  if (isSmall && sampling == Sampling::Clamped && !entry.own) {
    entry.slot = atlas.Add(bitmap, Atlas::Rim::Repeated);
    return;
  }
  if (!entry.own) entry.own = std::make_unique<GpuTexture>(bitmap.width, bitmap.height, sampling);
  entry.own->Write(0, 0, bitmap);
  entry.slot.region = {entry.own->Name()};
}

const GpuCache::Glyph& GpuCache::GlyphOf(GlyphKey key) {
  const auto [known, isNew] = glyphs.try_emplace(std::bit_cast<uint64_t>(key));
  if (!isNew) return known->second;
  const auto [bitmap, offset, hasColors] = RenderGlyph(key);
  if (bitmap.pixels.empty()) return known->second;
  ++uploads;
  known->second = {atlas.Add(bitmap, Atlas::Rim::Clear).region,
                   {offset.x, offset.y, float(bitmap.width), float(bitmap.height)},
                   hasColors};
  return known->second;
}

const GpuMesh* GpuCache::MeshOf(const MeshPtr& mesh) {
  auto& entry = meshes[mesh.get()];
  if (!entry.original.expired()) return entry.copy.get();
  entry.original = mesh;
  ++uploads;
  if (const auto problem = MeshProblem(*mesh, kMostBones); !problem.empty()) {
    LogError("The mesh " + mesh->name + " can't be drawn: " + problem);
    return nullptr;
  }
  entry.copy = std::make_unique<GpuMesh>(*mesh);
  return entry.copy.get();
}

const GpuTarget& GpuCache::LiveTarget(const TexturePtr& texture) {
  auto& entry = targets[texture.get()];
  if (!entry.copy || entry.copy->Box() != PixelBox{0, 0, texture->width, texture->height}) {
    entry = {texture, std::make_unique<GpuTarget>(texture->width, texture->height)};
    ++uploads;
  }
  return *entry.copy;
}

}  // namespace engine
