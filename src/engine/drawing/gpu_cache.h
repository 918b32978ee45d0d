// GPU copies of textures, glyphs and meshes: uploaded when they are first drawn, and released after the original.

#pragma once

#include <chrono>
#include <functional>
#include <future>
#include <unordered_map>

#include "engine/drawing/atlas.h"
#include "engine/drawing/font.h"
#include "engine/graphics/mesh.h"

namespace engine {

struct DrawnTexture;

class GpuCache {
 public:
  using ShapeDrawer = std::function<Bitmap(const DrawnTexture&, int width, int height)>;
  explicit GpuCache(ShapeDrawer drawShapes) : drawShapes(std::move(drawShapes)) {}

  // Invalidates earlier results. Models and some SVGs take long to draw: with `waitsForModels` the frame waits for
  // them, otherwise a worker draws them for a later frame.
  void BeginFrame(bool waitsForModels);
  uint64_t Uploads() const { return uploads; }

  const TextureRegion& White() { return atlas.White(); }
  // `zoom` is the number of target pixels for each texture pixel. None if the texture has no pixels yet.
  std::optional<TextureRegion> Picture(const TexturePtr& texture, float zoom, Sampling sampling = Sampling::Clamped);

  struct Glyph {
    TextureRegion region;
    Rect place;  // in pixels from the pen; empty for invisible glyphs
    bool hasColors = false;
  };
  const Glyph& GlyphOf(GlyphKey key);

  // Null for an invalid mesh, which is logged once.
  const GpuMesh* MeshOf(const MeshPtr& mesh);

  // A GPU target for a render texture that cameras draw in each frame. It is shown instead of the texture's pixels
  // until it is released.
  const GpuTarget& LiveTarget(const TexturePtr& texture);
  void DropLiveTarget(const Texture& texture) { targets.erase(&texture); }

 private:
  using Seconds = std::chrono::duration<double>;
  using Drawing = std::future<std::optional<Bitmap>>;
  struct Uploaded {
    std::weak_ptr<const Texture> original;
    uint32_t revision = 0;
    double lastShown = 0;
    bool isOnlyCopy = false;  // kept as long as the original texture
    Drawing drawing;          // on a worker thread
    Atlas::Slot slot;
    std::unique_ptr<GpuTexture> own;  // null if the picture is in the atlas
  };
  template <class Original, class Copy>
  struct CopyOf {
    std::weak_ptr<const Original> original;
    std::unique_ptr<Copy> copy;
  };
  void Upload(Uploaded& entry, const Bitmap& bitmap, Sampling sampling);
  bool IsDone(const Drawing& drawing, Seconds longestWait);
  TextureRegion StandIn(const Texture& texture);

  static constexpr size_t kPagesToFill = 2;  // the atlas isn't cleared before it exceeds this

  ShapeDrawer drawShapes;
  bool waitsForModels = true;
  Seconds patience{0};  // how long this frame may still wait for drawings
  std::optional<GpuTexture> clear;
  Atlas atlas;
  size_t pagesNeeded = kPagesToFill;
  bool atlasIsFresh = false;
  std::map<std::tuple<const Texture*, int, int, Sampling>, Uploaded> pictures;
  std::unordered_map<uint64_t, Glyph> glyphs;
  std::unordered_map<const Mesh*, CopyOf<Mesh, GpuMesh>> meshes;
  std::unordered_map<const Texture*, CopyOf<Texture, GpuTarget>> targets;
  double now = 0;  // in unscaled seconds
  uint64_t uploads = 0;
};

}  // namespace engine
