#include "features/home/settings/settings_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "engine/ui/button.h"
#include "features/home/settings/configuration_window.h"
#include "net/api/app_api.h"
#include "puser/player.pb.h"
#include "scene/back_key/back_key_event.h"
#include "ui/sounds/in_build_music.h"

namespace home {

SettingsRootBehaviour::SettingsRootBehaviour() : back(this, "back"), configurationWindow(this, "configurationWindow") {}
SettingsRootBehaviour::~SettingsRootBehaviour() = default;

engine::Task<> SettingsRootBehaviour::StartAsync(scene::Scene& scene) {
  ui::Play(ui::InBuildBgm::Hometown);
  const auto onServer = app::StoredContext::Instance().Get<puser::Setting>();
  configurationWindow->Import(app::LoadConfigurations(onServer.get()));
  scene.Subscriptions() << back->ObserveClick().Subscribe([&scene](auto) { scene.Done(); })
                        << scene::BackKeyEvent::RedirectTo(*back);
  return engine::Finished();
}

void SettingsRootBehaviour::Save() const {
  const auto configurations = configurationWindow->Export();
  app::ApplyConfigurations(configurations);
  net::SettingApi::Update(configurations).Forget();
}

engine::Task<> SettingsScene::PostAsync(scene::RootBehaviour& root) {
  screen = dynamic_cast<SettingsRootBehaviour*>(&root);
  return engine::Finished();
}

rx::Observable<scene::TransitionArg> SettingsScene::ObserveTransition() {
  return Scene::ObserveTransition().Do([this](const scene::TransitionArg&) {
    if (screen) screen->Save();
  });
}

}  // namespace home
