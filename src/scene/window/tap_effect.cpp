#include "scene/window/tap_effect.h"

#include "engine/effects/particle_system.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/input.h"
#include "figures/effects/particle_stop.h"
#include "scene/window/window.h"

namespace scene {

TapEffectView::TapEffectView()
    : particleSystems(this, "particleSystems",
                      engine::LaidOut{R"([{ "stopAction": "Callback", "playsOnEnable": false, "emitters": [
        { "shape": "Ring", "burst": 1, "life": 0.35, "size": [20, 130], "color": [0.6, 0.8, 1] },
        { "shape": "Star", "burst": 6, "life": 0.45, "speed": [90, 200], "size": [36, 10], "color": [1, 0.9, 0.6] }] }])"}) {
}

void TapEffectView::Created() {
  for (const auto system : particleSystems) {
    subscriptions << figures::OnParticleSystemStoppedAsObservable(system.Get()).Subscribe([this](auto) {
      if (++stoppedSystems == particleSystems.size()) stopped.OnNext({});
    });
  }
}

bool TapEffectView::IsPlaying() const {
  for (const auto system : particleSystems) {
    if (system->IsPlaying()) return true;
  }
  return false;
}

void TapEffectView::Play() {
  stoppedSystems = 0;
  for (const auto system : particleSystems) system->Play();
}

void TapEffectView::Stop() {
  for (const auto system : particleSystems) system->Stop();
}

void TapEffectRoot::CreateCache(const TapEffectView& original) {
  views.clear();
  while (views.size() < kMaxCount) views.push_back(engine::Instantiate(original, root.Get()));
}

void TapEffectRoot::Request(glm::vec2 screenPoint) {
  if (views.empty()) return;
  TapEffectView& view = *views[index];
  index = (index + 1) % views.size();
  view.Object().Transform().SetPosition({screenPoint, 0});
  if (view.IsPlaying()) view.Stop();
  view.Play();
}

void TapEffect::SetEnabled(bool isEnabled) {
  if (!isEnabled) return watch.Clear();
  watch = engine::FrameLoop::Current().Every(engine::Phase::Update, [wasTouched = false]() mutable {
    const auto& touches = engine::Input::Current().Touches();
    if (!touches.empty() && !wasTouched && Window::Exists()) Window::Instance().RequestTapEffect(touches[0].position);
    wasTouched = !touches.empty();
  });
}

}  // namespace scene
