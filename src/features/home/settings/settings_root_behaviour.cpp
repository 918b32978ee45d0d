#include "features/home/settings/settings_root_behaviour.h"

#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/device/services.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/home/settings/configuration_window.h"
#include "net/api/app_api.h"
#include "puser/player.pb.h"
#include "scene/navigation/scene.h"
#include "scene/window/window.h"
#include "ui/sounds/in_build_music.h"

namespace home {
namespace {

// Sends the settings to the server. A new upload cancels the previous one, which could otherwise arrive later.
struct Upload : app::Singleton<Upload> {
  std::optional<app::Configurations> pending;  // set until the server has replied
  rx::SerialDisposable sending;
};

}  // namespace

SettingsRootBehaviour::SettingsRootBehaviour() = default;
SettingsRootBehaviour::~SettingsRootBehaviour() = default;

engine::Task<> SettingsRootBehaviour::StartAsync(scene::Scene& scene) {
  ui::Play(ui::InBuildBgm::Hometown);
  const auto onServer = app::StoredContext::Instance().Get<puser::Setting>();
  const auto& pending = Upload::Instance().pending;
  configurationWindow->Import(pending ? *pending : app::LoadConfigurations(onServer.get()));
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Settings/LabelSceneName"),
                                        .type = common::ContentType::Settings,
                                        .help = proto::FunctionalTutorialID::Setting});
  // If the client closes, the scene isn't left, so save now.
  const auto& life = engine::AppServices().life;
  subscriptions << life.ObserveQuit()
                       .Merge(life.ObservePause().Where([](bool isPaused) { return isPaused; }).AsUnit())
                       .Subscribe([this](auto) {
                         Save();
                         app::SaveData::Instance().SaveSync();
                       });
  scene.Subscriptions() << [self = engine::Weak(*this)] {
    // Without a window the client is closing, and the settings are saved already.
    if (self && scene::Window::Exists()) self->Save();
  };
  return engine::Finished();
}

void SettingsRootBehaviour::Save() const {
  const auto configurations = configurationWindow->Export();
  app::ApplyConfigurations(configurations);
  auto& upload = Upload::Instance();
  upload.pending = configurations;
  upload.sending = net::SettingApi::Update(configurations).UntilAnswered().Subscribe([&upload](const auto&) {
    upload.pending.reset();
  });
}

}  // namespace home
