/*
 * Carries out the passes of a frame with OpenGL ES, and holds the textures, targets, meshes and
 * shader programs for them. Gpu::Submit takes the passes in order: each is cleared, gets its
 * models and then its sprites, and is copied if it asks for that. Programs are linked when a
 * combination of features is first drawn. Much GL state is shared between these steps, so each
 * step sets what it needs or relies on what the one before has put back. A context must be current
 * before the first object is constructed.
 */
#include "engine/drawing/gpu.h"

#include <GLES3/gl3.h>

#include "engine/drawing/shaders.h"
#include "engine/errors.h"
#include "engine/graphics/mesh.h"

namespace engine {
namespace {

// The elements have the order of GlObject::Type.
constexpr struct {
  void (*make)(GLsizei, GLuint*);
  void (*destroy)(GLsizei, const GLuint*);
} kGlObjects[] = {{glGenTextures, glDeleteTextures},
                  {glGenBuffers, glDeleteBuffers},
                  {glGenVertexArrays, glDeleteVertexArrays},
                  {glGenFramebuffers, glDeleteFramebuffers},
                  {glGenRenderbuffers, glDeleteRenderbuffers}};

// One element of a mesh's vertex buffer. The defaults fill in what a mesh lacks: a normal that
// points up, white, and the full weight on bone 0.
struct ModelVertex {
  glm::vec3 position, normal{0, 1, 0}, uvAndFace{0};
  Color32 color{255, 255, 255, 255};
  std::array<uint8_t, 4> bones{};
  glm::vec4 weights{1, 0, 0, 0};
};

struct Attribute {
  int count;
  GLenum type;
  size_t offset;
  bool normalized = false;
};

// The attributes of a vertex, in the order of their locations.
void SetAttributes(size_t stride, std::initializer_list<Attribute> attributes) {
  GLuint location = 0;
  for (const Attribute& attribute : attributes) {
    glEnableVertexAttribArray(location);
    // This records the buffer bound to GL_ARRAY_BUFFER in the bound vertex array, so both must be
    // bound before the call. Integers reach the shader as floats: normalized ones from 0 to 1,
    // others with their own value.
    glVertexAttribPointer(location++, attribute.count, attribute.type, attribute.normalized, GLsizei(stride),
                          reinterpret_cast<const void*>(attribute.offset));
  }
}

template <class T>
void FillBuffer(GLenum kind, GlName buffer, const std::vector<T>& values, GLenum usage) {
  glBindBuffer(kind, buffer);
  glBufferData(kind, GLsizeiptr(values.size() * sizeof(T)), values.data(), usage);
}

// Gathers a vertex from the mesh's separate lists. Each list but the positions may be empty or too
// short, and then the default stays.
ModelVertex VertexOf(const Mesh& mesh, size_t index) {
  ModelVertex vertex{mesh.vertices[index]};
  if (index < mesh.normals.size()) vertex.normal = mesh.normals[index];
  if (index < mesh.uv[0].size()) vertex.uvAndFace = {mesh.uv[0][index], 0};
  // Only x of the second coordinates is used, so it travels as the third component of the first
  // ones.
  if (index < mesh.uv[1].size()) vertex.uvAndFace.z = mesh.uv[1][index].x;
  if (index < mesh.colors.size()) vertex.color = mesh.colors[index];
  if (index >= mesh.boneWeights.size()) return vertex;
  for (size_t i = 0; i < vertex.bones.size(); ++i) {
    vertex.weights[int(i)] = mesh.boneWeights[index].weights[i];
    // A slot without weight gets bone 0, so an index that the mesh holds there never reaches the
    // shader.
    vertex.bones[i] = vertex.weights[int(i)] == 0 ? 0 : uint8_t(mesh.boneWeights[index].bones[i]);
  }
  return vertex;
}

// Software GL draws on other threads, but only after a flush. Until then the commands take memory.
constexpr int kIndicesToFlush = 3 * 16'384;

// Each combination of features has its own shader program, as every instruction slows software GL down.
using Feature = std::pair<const char*, bool>;

// A feature's position in the list is its bit. If only the second and third are on, the result is
// 2 + 4 = 6.
uint32_t BitsOf(std::span<const Feature> features) {
  uint32_t bits = 0;
  for (size_t i = 0; i < features.size(); ++i) bits |= uint32_t{features[i].second} << i;
  return bits;
}

std::string DefinesOf(std::span<const Feature> features) {
  std::string defines;
  for (const auto& [name, isOn] : features) {
    if (isOn) defines += std::string("#define ") + name + "\n";
  }
  return defines;
}

constexpr int kSecondUnit = 1;  // of the shader's `second` picture

void BindSecond(GlName texture) {
  glActiveTexture(GL_TEXTURE0 + kSecondUnit);
  glBindTexture(GL_TEXTURE_2D, texture);
  // The other texture bindings rely on the first unit being active.
  glActiveTexture(GL_TEXTURE0);
}

void Scissor(const PixelBox& box) { glScissor(box.x, box.y, box.width, box.height); }

bool IsSoftwareRenderer() {
  const auto* const text = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  // glGetString can return null, which then counts as hardware.
  const std::string_view name = text ? text : "";
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "SwiftShader"},
                             [name](const char* known) { return name.find(known) != std::string_view::npos; });
}

void BeginPass(const Pass& pass, const PixelBox& area) {
  glBindFramebuffer(GL_FRAMEBUFFER, pass.framebuffer);
  glViewport(pass.viewport.x, pass.viewport.y, pass.viewport.width, pass.viewport.height);
  // The scissor box also limits glClear, so it must be set before. With a smaller area, the pixels
  // outside it survive.
  Scissor(area);
  const Color color = Color::From(pass.clear.value_or(Color32()));
  glClearColor(color.r, color.g, color.b, color.a);
  // glClear leaves the depth alone while its mask is off, as it is after DrawSprites.
  glDepthMask(true);
  glClear((pass.clear ? GL_COLOR_BUFFER_BIT : 0) | (pass.hasDepth ? GL_DEPTH_BUFFER_BIT : 0));
  (pass.hasDepth ? glEnable : glDisable)(GL_DEPTH_TEST);
}

// Scales the picture if the sizes differ. Several samples for each pixel become their mean.
void CopyPixels(const FramebufferPart& from, const FramebufferPart& to) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.framebuffer);
  // Blitting obeys the scissor box too. The one left by the last sprite would cut the copy off.
  Scissor(to.box);
  const PixelBox &one = from.box, &other = to.box;
  // With GL_LINEAR, a picture of twice the size shrinks to the mean of each 2 by 2 pixels, which
  // GpuSamples uses to smooth edges without multisampling.
  glBlitFramebuffer(one.x, one.y, one.x + one.width, one.y + one.height, other.x, other.y, other.x + other.width,
                    other.y + other.height, GL_COLOR_BUFFER_BIT, one.Size() == other.Size() ? GL_NEAREST : GL_LINEAR);
}

}  // namespace

GlObject::GlObject(Type type) : type(type) { kGlObjects[int(type)].make(1, &name); }
GlObject::~GlObject() { kGlObjects[int(type)].destroy(1, &name); }

GpuTexture::GpuTexture(int width, int height, Sampling sampling, PixelFormat format) : sampling(sampling) {
  // The elements have the order of PixelFormat.
  constexpr struct {
    GLint stored;
    GLenum channels, type;
  } kFormats[] = {{GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE},
                  {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT},
                  {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT}};
  const auto& [stored, channels, type] = kFormats[int(format)];
  glBindTexture(GL_TEXTURE_2D, texture);
  // Reserves the memory without filling it. A mipmapped texture can't be sampled properly until
  // Write has generated its smaller levels.
  glTexImage2D(GL_TEXTURE_2D, 0, stored, width, height, 0, channels, type, nullptr);
  // Lookups then return the result of a depth comparison instead of the depth. Without this mode,
  // a depth texture can't be used with linear filtering.
  if (format == PixelFormat::Depth) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                  sampling == Sampling::Mipmapped ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, axis, sampling == Sampling::Clamped ? GL_CLAMP_TO_EDGE : GL_REPEAT);
}

// Replaces a part of the texture, whose blending expects premultiplied colours. The bitmap itself
// keeps its straight alpha.
void GpuTexture::Write(int x, int y, const Bitmap& bitmap) const {
  // Large pictures are usually opaque, and need no copy.
  const bool isOpaque = std::ranges::all_of(bitmap.pixels, [](const Color32& pixel) { return pixel.a == 255; });
  std::vector<Color32> premultiplied;
  if (!isOpaque) premultiplied = bitmap.pixels;
  for (Color32& pixel : premultiplied) {
    // Adding 127 rounds to the nearest value: 101 with alpha 128 is 50.7, and (12928 + 127) / 255
    // gives 51 instead of 50.
    for (uint8_t* const channel : {&pixel.r, &pixel.g, &pixel.b}) *channel = uint8_t((*channel * pixel.a + 127) / 255);
  }
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  isOpaque ? bitmap.pixels.data() : premultiplied.data());
  // This rebuilds the smaller levels of the whole texture, even after a small part was written.
  if (sampling == Sampling::Mipmapped) glGenerateMipmap(GL_TEXTURE_2D);
}

GpuTarget::GpuTarget(int width, int height, PixelFormat format)
    : box{0, 0, width, height}, format(format), picture(width, height, Sampling::Clamped, format) {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  // Here the depth goes into the texture itself, where shaders can look it up, so neither a colour
  // picture nor the renderbuffer is attached.
  if (format == PixelFormat::Depth) {
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, picture.Name(), 0);
    return;
  }
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture.Name(), 0);
  glBindRenderbuffer(GL_RENDERBUFFER, depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
  // Old GPUs can't draw brighter colours than white: nothing blooms there.
  if (format == PixelFormat::BrightColor && glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    // The parameter hides the member of the same name. Format() must report what was really
    // stored, since GpuSamples chooses its own storage by it.
    this->format = PixelFormat::Color;
    // The texture is still bound from the constructor of `picture`, so this replaces its storage
    // while it stays attached.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  }
}

GpuSamples::GpuSamples(const GpuTarget& target, int samples) {
  const GLenum stored = target.Format() == PixelFormat::BrightColor ? GL_RGBA16F : GL_RGBA8;
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  GLint supported = 0;
  // The driver lists the sample counts in descending order, so the first is the highest. If it
  // lists none, `supported` stays 0.
  glGetInternalformativ(GL_RENDERBUFFER, stored, GL_SAMPLES, 1, &supported);
  // For a target of 800 by 600 and 4 samples, the ways are 800 by 600 with 4 samples, 1600 by 1200
  // with single ones, and 800 by 600 with single ones.
  const struct {
    int samples, scale;
  } ways[] = {{samples, 1}, {0, 2}, {0, 1}};  // the last one if there isn't enough memory
  for (const auto& way : ways) {
    if (way.samples > supported) continue;
    box = {0, 0, target.Box().width * way.scale, target.Box().height * way.scale};
    for (const auto& [buffer, format, attachment] : {std::tuple(GlName(color), stored, GL_COLOR_ATTACHMENT0),
                                                     {depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT}}) {
      glBindRenderbuffer(GL_RENDERBUFFER, buffer);
      glRenderbufferStorageMultisample(GL_RENDERBUFFER, way.samples, format, box.width, box.height);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    }
    // If the storage couldn't be allocated, the framebuffer is incomplete, and the next way
    // allocates the same buffers anew.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return;
  }
}

void GpuTarget::CopyToWindow(int width, int height) const { CopyPixels(Whole(), {0, {0, 0, width, height}}); }

// Returns the pixels with straight alpha, the reverse of what Write does. The rows start at the
// bottom, as usual in OpenGL.
std::vector<Color32> GpuTarget::Read(const PixelBox& part) const {
  std::vector<Color32> pixels(size_t(part.width) * size_t(part.height));
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glReadPixels(part.x, part.y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  for (Color32& pixel : pixels) {
    if (pixel.a == 255) continue;
    // The maximum also keeps the division below within a byte. The colour (100, 50, 0) with alpha
    // 0 gets alpha 100 and becomes (255, 127, 0).
    pixel.a = std::max({pixel.r, pixel.g, pixel.b, pixel.a});  // added light has no alpha of its own
    if (pixel.a == 0) continue;
    for (uint8_t* const channel : {&pixel.r, &pixel.g, &pixel.b}) *channel = uint8_t(*channel * 255 / pixel.a);
  }
  return pixels;
}

GpuMesh::GpuMesh(const Mesh& mesh) : indices(int(mesh.triangles.size())) {
  std::vector<ModelVertex> vertices;
  for (size_t i = 0; i < mesh.vertices.size(); ++i) vertices.push_back(VertexOf(mesh, i));
  if (!mesh.boneWeights.empty()) {
    // A first weight of 1 leaves nothing for other bones. A single vertex with, say, 0.5 and 0.5
    // makes the whole mesh use the slower blended shader.
    const bool blends = std::ranges::any_of(vertices, [](const ModelVertex& vertex) { return vertex.weights.x != 1; });
    skinning = blends ? Skinning::Blended : Skinning::OneBone;
  }
  // The vertex array stores the attributes and the binding of the index buffer, so it must be
  // bound first. DrawModels then needs to bind nothing else of the mesh.
  glBindVertexArray(layout);
  FillBuffer(GL_ARRAY_BUFFER, vertexBuffer, vertices, GL_STATIC_DRAW);
  FillBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer, mesh.triangles, GL_STATIC_DRAW);
  SetAttributes(sizeof(ModelVertex), {{3, GL_FLOAT, offsetof(ModelVertex, position)},
                                      {3, GL_FLOAT, offsetof(ModelVertex, normal)},
                                      {3, GL_FLOAT, offsetof(ModelVertex, uvAndFace)},
                                      {4, GL_UNSIGNED_BYTE, offsetof(ModelVertex, color), true},
                                      {4, GL_UNSIGNED_BYTE, offsetof(ModelVertex, bones)},
                                      {4, GL_FLOAT, offsetof(ModelVertex, weights)}});
}

Gpu::Gpu(bool waitsForPasses) : isSoftware(IsSoftwareRenderer()), waitsForPasses(waitsForPasses) {
  // The layout is recorded once. It stays valid when DrawSprites refills the buffer, because the
  // buffer keeps its name.
  glBindVertexArray(spriteLayout);
  glBindBuffer(GL_ARRAY_BUFFER, spriteBuffer);
  SetAttributes(sizeof(SpriteVertex), {{3, GL_FLOAT, offsetof(SpriteVertex, position)},
                                       {2, GL_FLOAT, offsetof(SpriteVertex, uv)},
                                       {4, GL_UNSIGNED_BYTE, offsetof(SpriteVertex, color), true},
                                       {1, GL_FLOAT, offsetof(SpriteVertex, desaturation)}});
  // The test is never turned off here, so each clear, draw and copy needs a fitting box first.
  glEnable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  // For premultiplied colours: the source is added in full, and the background is dimmed by its
  // alpha. Colours with alpha 0 thus add pure light.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glDepthFunc(GL_LEQUAL);
  glPolygonOffset(2, 4);  // a surface doesn't shade itself
}

Gpu::Program Gpu::Link(const std::string& prefix, const char* vertex, const char* fragment) {
  const GLuint program = glCreateProgram();
  std::array<char, 2048> log{};
  for (const auto& [kind, body] : {std::pair(GL_VERTEX_SHADER, vertex), {GL_FRAGMENT_SHADER, fragment}}) {
    // The version must come before anything else in the source, so the defines follow it.
    const char* const source[] = {"#version 300 es\nprecision highp float;\n", prefix.c_str(), body};
    const GLuint shader = glCreateShader(GLenum(kind));
    glShaderSource(shader, std::size(source), source, nullptr);
    glCompileShader(shader);
    // Keeps the first message, as a compile error says more than the failed link that follows from
    // it.
    if (!log[0]) glGetShaderInfoLog(shader, GLsizei(log.size()), nullptr, log.data());
    glAttachShader(program, shader);
    // The shader is only marked here; it lives on as long as it is attached to the program.
    glDeleteShader(shader);
  }
  glLinkProgram(program);
  GLint linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (!log[0]) glGetProgramInfoLog(program, GLsizei(log.size()), nullptr, log.data());
  if (!linked) throw Error(std::string("The graphics driver refuses a shader: ") + log.data());
  glReleaseShaderCompiler();  // which keeps megabytes until then
  const auto uniform = [program](const char* name) { return glGetUniformLocation(program, name); };
  // glUniform1i sets a value of the current program, so the program must be in use.
  glUseProgram(program);
  glUniform1i(uniform("second"), kSecondUnit);
  // A uniform that a variant doesn't use has the location -1, and GL ignores values for it. So the
  // callers can set all of them without asking for the features.
  return {program,          uniform("viewProjection"), uniform("light"),  uniform("look"),
          uniform("bones"), uniform("shadow"),         uniform("grading")};
}

const Gpu::Program& Gpu::ModelProgram(const Pass& pass, const ModelDraw& model) {
  const Feature features[] = {{"RIGID", model.skinning == Skinning::Rigid},
                              {"ONE_BONE", model.skinning == Skinning::OneBone},
                              {"TEXTURED", model.texture != 0},
                              {"DISSOLVES", model.look.cut.x > 0},
                              {"SHADED", model.isShaded && pass.shadowMap != 0},
                              {"BRIGHT", pass.format == PixelFormat::BrightColor},
                              {"SAMPLED", pass.copy.has_value()},
                              {"DEPTH_ONLY", pass.format == PixelFormat::Depth}};
  Program& program = modelPrograms[BitsOf(features)];
  // A name of 0 marks a combination that hasn't been linked yet. Linking can cause a delay at its
  // first draw, and throws if the driver refuses it.
  if (program.name == 0)
    program = Link(DefinesOf(features) + shaders::kModelCommon, shaders::kModelVertex, shaders::kModelFragment);
  return program;
}

const Gpu::Program& Gpu::SpriteProgram(const Pass& pass) {
  const Feature features[] = {{"BRIGHT", pass.format == PixelFormat::BrightColor},
                              {"GRADED", pass.grading.has_value()},
                              {"ADDS", pass.grading && pass.grading->added != 0}};
  Program& program = spritePrograms[BitsOf(features)];
  if (program.name == 0) program = Link(DefinesOf(features), shaders::kSpriteVertex, shaders::kSpriteFragment);
  return program;
}

// glFinish returns when everything is drawn, while glFlush only makes sure that the work starts.
void Gpu::Flush() const { waitsForPasses ? glFinish() : glFlush(); }

void Gpu::DrawModels(const Pass& pass) {
  if (pass.models.empty()) return;
  glEnable(GL_CULL_FACE);
  (pass.format == PixelFormat::Depth ? glEnable : glDisable)(GL_POLYGON_OFFSET_FILL);
  if (pass.shadowMap != 0) BindSecond(pass.shadowMap);
  // Programs keep their uniforms, but those may come from another pass. Starting with null makes
  // the first model set them again.
  const Program* used = nullptr;
  int waiting = 0;
  for (const ModelDraw& model : pass.models) {
    if (const Program& program = ModelProgram(pass, model); &program != used) {
      used = &program;
      glUseProgram(program.name);
      glUniformMatrix4fv(program.viewProjection, 1, false, &pass.viewProjection[0].x);
      // The struct is sent as an array of vectors, here 9, so it may contain nothing but
      // glm::vec4, in the order that the shader reads. The same holds for ShadowValues and
      // LookValues.
      glUniform4fv(program.light, sizeof(LightValues) / sizeof(glm::vec4), &pass.light.toSun.x);
      glUniform4fv(program.shadow, sizeof(ShadowValues) / sizeof(glm::vec4), &pass.shadow.toSun[0].x);
    }
    glUniform4fv(used->look, sizeof(LookValues) / sizeof(glm::vec4), &model.look.color.x);
    // Reads the first matrix even for a rigid model, so each model needs at least one bone in the
    // pass.
    glUniformMatrix3x4fv(used->bones, GLsizei(model.bones), false, &pass.bones[model.firstBone][0].x);
    // An outline is the inside of a larger copy.
    const bool isOutline = model.look.cut.w > 0;
    // Mirroring and outlining each reverse which side is shown. Neither or both give GL_CW, and
    // just one gives GL_CCW.
    glFrontFace(model.mirrored == isOutline ? GL_CW : GL_CCW);
    glDepthMask(model.look.surface.w > 0);
    glBindTexture(GL_TEXTURE_2D, model.texture);
    glBindVertexArray(model.vertexArray);
    glDrawElements(GL_TRIANGLES, model.indices, GL_UNSIGNED_INT, nullptr);
    waiting += model.indices;
    // Small models add up: of three with 20,000 indices each, the third exceeds the 49,152 and
    // causes one flush.
    if (waiting < kIndicesToFlush) continue;
    waiting = 0;
    Flush();
  }
  // Sprites must not be culled, as the front side is still that of the last model.
  glDisable(GL_CULL_FACE);
}

void Gpu::DrawSprites(const Pass& pass, const PixelBox& area) {
  if (pass.vertices.empty()) return;
  const Program& program = SpriteProgram(pass);
  glUseProgram(program.name);
  glUniformMatrix4fv(program.viewProjection, 1, false, &pass.viewProjection[0].x);
  if (pass.grading) {
    glUniform4fv(program.grading, GLsizei(pass.grading->rows.size()), &pass.grading->rows[0].x);
    BindSecond(pass.grading->added);
  }
  // Sprites are tested against the models' depth if the pass has one, but don't hide each other:
  // their order decides.
  glDepthMask(false);
  glBindVertexArray(spriteLayout);
  FillBuffer(GL_ARRAY_BUFFER, spriteBuffer, pass.vertices, GL_STREAM_DRAW);
  // Batches store only counts, so the running sum gives the start: after 6 and 12 vertices, the
  // third batch starts at 18.
  int first = 0;
  for (const SpriteBatch& batch : pass.batches) {
    // A clip outside the area becomes a box of size 0, which draws nothing but must still be
    // counted.
    Scissor(batch.clip.Within(area));
    glBindTexture(GL_TEXTURE_2D, batch.texture);
    // The reversed order takes the sprite away from the picture, not the picture from the sprite.
    glBlendEquation(batch.subtracts ? GL_FUNC_REVERSE_SUBTRACT : GL_FUNC_ADD);
    glDrawArrays(GL_TRIANGLES, first, batch.count);
    first += batch.count;
  }
  // Models and later passes expect addition.
  glBlendEquation(GL_FUNC_ADD);
}

void Gpu::Submit(std::span<const Pass> passes, const std::optional<PixelBox>& area) {
  for (const Pass& pass : passes) {
    // The area is in pixels of the last pass's framebuffer, so passes to other framebuffers are
    // drawn completely. With no passes, back() is never reached.
    const bool isLimited = area && pass.framebuffer == passes.back().framebuffer;
    const PixelBox drawn = isLimited ? pass.viewport.Within(*area) : pass.viewport;
    BeginPass(pass, drawn);
    DrawModels(pass);
    DrawSprites(pass, drawn);
    // The copy must follow the sprites to contain them. It changes the bound framebuffers, which
    // the next BeginPass sets again.
    if (pass.copy) CopyPixels({pass.framebuffer, pass.viewport}, *pass.copy);
    if (waitsForPasses) Flush();
  }
}

void Gpu::Finish() { glFinish(); }

}  // namespace engine
