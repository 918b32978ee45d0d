// The only code that calls GL: textures, targets and meshes as owned objects, and the submission of frames. All of
// them must be destroyed before their context.

#pragma once

#include <map>
#include <memory>

#include "engine/drawing/frame.h"
#include "engine/graphics/bitmap.h"

namespace engine {

struct Mesh;

class GlObject {
 public:
  enum class Type { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer };
  explicit GlObject(Type type);
  ~GlObject();
  GlObject(const GlObject&) = delete;
  GlObject& operator=(const GlObject&) = delete;

  operator GlName() const { return name; }

 private:
  Type type;
  GlName name = 0;
};

enum class Sampling { Clamped, Repeated, Mipmapped };  // mipmapped textures repeat too

class GpuTexture {
 public:
  GpuTexture(int width, int height, Sampling sampling, PixelFormat format = PixelFormat::Color);
  GlName Name() const { return texture; }
  void Write(int x, int y, const Bitmap& bitmap) const;

 private:
  GlObject texture{GlObject::Type::Texture};
  Sampling sampling;
};

// A framebuffer with a texture and a depth buffer, which passes draw into.
class GpuTarget {
 public:
  GpuTarget(int width, int height, PixelFormat format = PixelFormat::Color);
  GlName Framebuffer() const { return framebuffer; }
  const PixelBox& Box() const { return box; }
  FramebufferPart Whole() const { return {framebuffer, box}; }
  PixelFormat Format() const { return format; }
  TextureRegion Picture() const { return {picture.Name()}; }
  void CopyToWindow(int width, int height) const;  // scaled to the size of the window
  // Returns the pixels in a Bitmap's format.
  std::vector<Color32> Read() const { return Read(box); }
  std::vector<Color32> Read(const PixelBox& part) const;

 private:
  PixelBox box;
  PixelFormat format;
  GpuTexture picture;
  GlObject depth{GlObject::Type::Renderbuffer}, framebuffer{GlObject::Type::Framebuffer};
};

// A framebuffer with several samples for each pixel of a target, into which Pass::copy turns it. Without multisampling
// in the driver it has more pixels instead.
class GpuSamples {
 public:
  GpuSamples(const GpuTarget& target, int samples);
  FramebufferPart Whole() const { return {framebuffer, box}; }

 private:
  PixelBox box;
  GlObject color{GlObject::Type::Renderbuffer}, depth{GlObject::Type::Renderbuffer};
  GlObject framebuffer{GlObject::Type::Framebuffer};
};

class GpuMesh {
 public:
  // The mesh must be valid: see MeshProblem().
  explicit GpuMesh(const Mesh& mesh);
  GlName VertexArray() const { return layout; }

  int indices;
  Skinning skinning = Skinning::Rigid;

 private:
  GlObject vertexBuffer{GlObject::Type::Buffer}, indexBuffer{GlObject::Type::Buffer};
  GlObject layout{GlObject::Type::VertexArray};
};

class Gpu {
 public:
  // Software GL keeps the memory of each unfinished pass. With `waitsForPasses`, each pass ends before the next one
  // starts, which is slower but takes much less memory.
  explicit Gpu(bool waitsForPasses);
  // `area` limits what is drawn into the framebuffer of the last pass.
  void Submit(std::span<const Pass> passes, const std::optional<PixelBox>& area = {});
  void Finish();  // waits until all passes are drawn

  const bool isSoftware;  // true without a GPU

 private:
  // Programs are destroyed with the context.
  struct Program {
    GlName name;
    int viewProjection, light, look, bones, shadow, grading;
  };
  static Program Link(const std::string& prefix, const char* vertex, const char* fragment);
  const Program& ModelProgram(const Pass& pass, const ModelDraw& model);
  const Program& SpriteProgram(const Pass& pass);
  void Flush() const;
  void DrawModels(const Pass& pass);
  void DrawSprites(const Pass& pass, const PixelBox& area);

  const bool waitsForPasses;
  std::map<uint32_t, Program> modelPrograms, spritePrograms;  // the keys are sets of feature bits
  GlObject spriteBuffer{GlObject::Type::Buffer}, spriteLayout{GlObject::Type::VertexArray};
};

}  // namespace engine
