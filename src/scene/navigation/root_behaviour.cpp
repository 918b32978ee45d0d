#include "scene/navigation/root_behaviour.h"

#include "engine/loop/frame_loop.h"

namespace scene {

void RootBehaviour::Attached(bool) {
  subscriptions << LifeCycle::ObserveBind().First().Subscribe([this](Scene* scene) {
    const auto start = [this, scene = engine::Weak(*scene)] {
      if (!scene) return;
      Scene& started = *scene;  // the handle may become null, as the start may leave the scene
      const auto run = RunAsync(started);
      Run(run);
      started.RunOrLeave(run);
    };
    // All components on the screen have started by the next frame.
    subscriptions << engine::FrameLoop::Current().Once(engine::Phase::Update, start);
  });
}

engine::Task<> RootBehaviour::RunAsync(Scene& scene) {
  co_await scene.PrepareAsync(*this);
  co_await StartAsync(scene);
  co_await scene.PostAsync(*this);
  LifeCycle::Started();
}

}  // namespace scene
