// A fixture with a scene, a test effect and invisible characters.

#pragma once

#include <gmock/gmock.h>

#include "app/save_data/save_data.h"
#include "app/settings/graphics_settings.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/scene_world.h"
#include "figures/avatars/avatar_creator.h"
#include "figures/data/prefab.h"
#include "figures/effects/effect.h"
#include "figures/models/character_component_reference.h"
#include "figures/models/mesh_renderer_controller.h"
#include "support/expected_error.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"

namespace figures {

MATCHER_P3(IsAt, x, y, z, "") {
  *result_listener << "which is " << arg.x << ", " << arg.y << ", " << arg.z;
  // The limit applies to the whole distance, not to each axis: an error of 0.015 on two axes gives
  // about 0.021 and fails.
  return glm::distance(arg, glm::vec3(x, y, z)) < 0.02f;
}

struct FigureTest : testing::Test {
  FigureTest() {
    const auto loading = app::SaveData::Instance().LoadAsync();
    // The load is asynchronous and needs the loop to run. Waiting here means that the effect mode
    // is set after the load has finished, not during it.
    support::StepInRealTime(loop, [&] { return loading.IsDone(); });
    app::GraphicsSettings::ChangeEffectMode(app::EffectModes::All);
    RegisterFigureComponents();
    // Trigger 0 lasts a second, 1 is endless, 2 and 3 are endings of 0.1 and 0.5 seconds.
    effects.AddEffect(Make(R"({ "@type": "VfxInstance", "lifeLengths": [60, -1, 6, 30],
                                "senderBindPoints": ["from"], "receiverBindPoints": ["to"] })",
                           &engine::SceneWorld::Current().Shelf()),
                      "fx", 0, 4);
  }
  // The body runs before the members are destroyed, so the loop, the services and the folder still
  // exist during the reset.
  ~FigureTest() override { app::Hanger::ResetProcessState(); }

  static engine::SceneObject& Make(const std::string& layout, engine::SceneObject* parent = nullptr) {
    return engine::Build<engine::SceneObject>({parent, "object", engine::Layout::Parse(layout)});
  }

  static engine::SceneObject& MakeModel(const glm::vec3& position = glm::vec3(0)) {
    engine::SceneObject& model = engine::Instantiate(*AvatarCreator::MakeSkeleton());
    // The controller works on the renderers handed to it, so the skeleton's own have to be added
    // before a test can tint or fade them.
    model.Add<MeshRendererController>().AddRange(model.GetAllInChildren<engine::Renderer>());
    model.Transform().SetPosition(position);
    return model;
  }

  template <class T>
  static T ShaderValue(const engine::SceneObject& model, const char* property) {
    // Reads the first material of the first renderer only; changes to other materials don't show
    // here. The model needs at least one renderer with a material.
    return model.GetInChildren<engine::Renderer>()->SharedMaterials().front()->Get<T>(property);
  }

  // Returns the playing effects in the order of their creation.
  static std::vector<engine::VfxInstance*> PlayingEffects() {
    std::vector<engine::VfxInstance*> playing;
    for (const auto& root : engine::SceneWorld::Current().roots)
      std::ranges::copy_if(root->GetAllInChildren<engine::VfxInstance>(), std::back_inserter(playing),
                           &engine::VfxInstance::IsPlaying);
    // The walk follows the scene's hierarchy, and pooled copies are reused, so their place in it
    // says nothing about when they were played. The play id does.
    std::ranges::sort(playing, {}, [](auto* copy) { return copy->Object().template Get<EffectInstance>()->PlayId(); });
    return playing;
  }

  void Wait(double seconds) {
    // Rounding keeps the frame count exact where the product falls just short: 0.29 * 100 is
    // slightly below 29 and would be cut to 28.
    for (int frame = 0; frame < std::lround(seconds * 100); ++frame) loop.Step(0.01);
  }

  // Members are built in this order and destroyed in reverse, so the subscriptions end while the
  // loop, the services and the folder are still there.
  const support::TemporaryFolder folder;
  const support::FakeServices services;
  engine::FrameLoop loop;
  Effect& effects = Effect::Instance();
  rx::CompositeDisposable subscriptions;
};

}  // namespace figures
