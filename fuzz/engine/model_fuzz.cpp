// Builds models and effects, plays them for some frames, and draws pictures of models and shapes.

#include "engine/animation/animation_player.h"
#include "engine/animation/bone_controller.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/vfx_instance.h"
#include "engine/graphics/image_file.h"
#include "engine/graphics/renderer.h"
#include "engine/io/files.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/layout_values.h"
#include "support/fuzzer.h"

// Parses an input as a layout and takes one of two ways, depending on whether it has a size. With
// a size it is read as a texture and drawn. Without one it is built as an object in the scene, its
// effects are started, and particles are collected after each of three frames. Of the seeds
// written here the first two take the first way and the other two the second.
std::vector<std::string> fuzz::Seeds() {
  std::vector<std::string> seeds = {
      R"({ "size": [64, 64], "name": "portrait", "width": 2, "middle": [0, 1, 0], "turn": 20,
           "backdrop": { "svg": "<svg viewBox='0 0 8 8'><rect width='8' height='8' fill='#fff'/></svg>" },
           "model": [{ "primitives": [{ "shape": "Sphere", "position": [0, 0, 2], "color": [1, 0, 0], "taper": 0.5 },
                                      { "shape": "Torus", "size": [2, 2, 1], "angles": [0, 30, 0] }] }] })",
      R"({ "size": [64, 64], "name": "hills", "shapes": [
           { "ridge": [[0, 9], [64, 20]], "down": 0, "colors": ["white", [0, 1, 0]] },
           { "disc": [30, 30], "radius": 12, "colors": ["white"] }, { "glow": [9, 9], "radius": 30, "colors": ["white"] },
           { "line": [[0, 0], [64, 64]], "width": 3, "colors": ["white"] }] })",
      R"({ "@components": [{ "@type": "AnimationPlayer", "playAutomatically": true, "clips": [
             { "name": "wave", "length": 1, "loops": true, "events": [{ "time": 0.5, "name": "Say" }],
               "channels": [{ "path": "arm", "what": "Angles", "z": [[0, 0], [1, 90]] }] }] }],
           "@children": [{ "@name": "arm", "@type": "MeshRenderer", "mesh": { "primitives": [{ "shape": "Cone" }] } }] })",
      R"({ "@type": "ParticleSystem", "duration": 2, "loops": true, "emitters": [
             { "burst": 9, "life": 0.5, "area": [1, 1, 1], "speed": [1, 3], "colors": [[0, 1, 1, 1, 1], [1, 1, 0, 0, 0]] },
             { "rate": 30, "life": 1, "delay": 0.1, "gravity": 9.8, "spread": 40, "size": [0.1, 0.5] }] })"};
  // The path is relative, so the program has to start in the folder that contains data, or the
  // iterator throws. The order of the files isn't specified and may differ between machines.
  for (const auto& file : std::filesystem::directory_iterator("data/resources/Effect/Resident"))
    seeds.push_back(engine::ReadFile(file.path()).value());
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  engine::FrameLoop loop;
  // Registered before Build, which has to find the types that a layout names.
  engine::RegisterComponents<engine::AnimationPlayer, engine::BoneController, engine::MeshRenderer,
                             engine::ParticleSystem, engine::SkinnedMeshRenderer, engine::VfxInstance>();
  const auto layout = engine::Layout::Parse(input);
  // Looks only at the top level. The last seed above has a size within an emitter and is still
  // built as an object.
  if (layout["size"]) {
    engine::TexturePtr texture;
    layout.Read(texture);
    // The target is 32 by 32 whatever size the input asks for.
    engine::Rasterize(*texture, 32, 32);
    return;
  }
  const auto& object = engine::Build<engine::SceneObject>({.layout = layout});
  // Started before the first step, so that all three frames see the effects playing.
  for (engine::VfxInstance* const effect : object.GetAllInChildren<engine::VfxInstance>()) effect->Play();
  // Later frames work on the state that earlier ones left, which a single frame wouldn't reach.
  for (int frame = 0; frame < 3; ++frame) {
    loop.Step();
    std::vector<engine::Particle> particles;
    // The sources are looked up again in each frame, so the list holds no pointer from before the
    // step.
    for (const auto* const source : object.GetAllInChildren<engine::ParticleSource>())
      source->CollectParticles(particles);
  }
}
