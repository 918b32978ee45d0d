#include "scene/navigation/placeholder_root.h"

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "scene/back_key/back_key_event.h"

namespace scene {

PlaceholderRootBehaviour::PlaceholderRootBehaviour() : name(this, "name"), back(this, "back") {}

engine::Task<> PlaceholderRootBehaviour::StartAsync(Scene& scene) {
  name->SetText(std::string(scene.Name()));
  scene.Subscriptions() << back->ObserveClick().Subscribe([&scene](auto) { scene.Done(); })
                        << BackKeyEvent::RedirectTo(*back);
  return engine::Finished();
}

}  // namespace scene
