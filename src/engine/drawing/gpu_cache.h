// The GPU's copies of textures, glyphs and meshes: uploaded when first drawn, released after their originals.

#pragma once

#include <functional>
#include <unordered_map>

#include "engine/drawing/atlas.h"
#include "engine/drawing/font.h"
#include "engine/graphics/mesh.h"
#include "engine/task/task.h"

namespace engine {

struct DrawnTexture;

class GpuCache {
 public:
  using ShapeDrawer = std::function<Bitmap(const DrawnTexture&, int width, int height)>;
  explicit GpuCache(ShapeDrawer drawShapes) : drawShapes(std::move(drawShapes)) {}

  // What was handed out before is no longer valid. Pictures of models take long to draw: unless the frame waits for
  // them, a worker draws them and later frames show them.
  void BeginFrame(bool waitsForModels);
  uint64_t Uploads() const { return uploads; }

  const TextureRegion& White() { return atlas.White(); }
  // `zoom` is how many pixels of the target a pixel of the texture covers. None if it has no picture.
  std::optional<TextureRegion> Picture(const TexturePtr& texture, float zoom, Sampling sampling = Sampling::Clamped);

  struct Glyph {
    TextureRegion region;
    Rect place;  // pixels from the pen; empty if nothing is to be seen
    bool hasColors = false;
  };
  const Glyph& GlyphOf(GlyphKey key);

  // None for a broken mesh, which is logged once.
  const GpuMesh* MeshOf(const MeshPtr& mesh);

  // Where cameras draw a render texture frame by frame. It is shown instead of its pixels until it is dropped.
  const GpuTarget& LiveTarget(const TexturePtr& texture);
  void DropLiveTarget(const Texture& texture) { targets.erase(&texture); }

 private:
  struct Uploaded {
    std::weak_ptr<const Texture> original;
    uint32_t revision = 0;
    double lastShown = 0;
    bool isOnlyCopy = false;              // kept as long as the original
    Task<std::optional<Bitmap>> drawing;  // by a worker
    Atlas::Slot slot;
    std::unique_ptr<GpuTexture> own;  // if it isn't in the atlas
  };
  template <class Original, class Copy>
  struct CopyOf {
    std::weak_ptr<const Original> original;
    std::unique_ptr<Copy> copy;
  };
  void Upload(Uploaded& entry, const Bitmap& bitmap, Sampling sampling);
  TextureRegion StandIn(const Texture& texture);

  static constexpr size_t kPagesToFill = 2;  // before what is no longer shown is thrown away

  ShapeDrawer drawShapes;
  bool waitsForModels = true;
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
