/*
 * Sends the back button and the back key along one path to Scene::Done().
 */
#include "scene/navigation/placeholder_root.h"

#include "engine/ui/button.h"
#include "scene/back_key/back_key_event.h"

namespace scene {

PlaceholderRootBehaviour::PlaceholderRootBehaviour() : back(this, "back") {}

engine::Task<> PlaceholderRootBehaviour::StartAsync(Scene& scene) {
  // The scene owns both subscriptions, which keeps the captured reference valid.
  scene.Subscriptions() << back->ObserveClick().Subscribe([&scene](auto) { scene.Done(); })
                        << BackKeyEvent::RedirectTo(*back);
  return engine::Finished();
}

}  // namespace scene
