/*
 * Starts the client, or restarts it after releasing what the last session held. Both ways run
 * InitializeShared, which loads the save data before the settings are applied. Boot works while
 * the splash screen plays and leaves for the title from LoadSounds; Reboot first takes things down
 * in a fixed order and leaves at its end.
 */
#include "scene/boot/boot.h"

#include "app/notifications/local_push_notification.h"
#include "app/save_data/save_data.h"
#include "app/settings/graphics_settings.h"
#include "app/settings/sound_volumes.h"
#include "app/singleton.h"
#include "assets/resource_context.h"
#include "assets/spawning_pool.h"
#include "audio/bgm_helper.h"
#include "engine/graphics/material.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "scene/args/start_args.h"
#include "scene/boot/expansion_files.h"
#include "scene/surroundings.h"
#include "scene/window/tap_effect.h"
#include "scene/window/window.h"

namespace scene {
namespace {

// The common part of a start and a restart.
engine::Task<> InitializeShared() {
  assets::ResourceContext::Instance();  // begins to load
  co_await app::SaveData::Instance().LoadAsync();
  app::GraphicsSettings::Apply();
  app::SoundVolumes::Restore();
  TapEffect::Instance().SetEnabled(true);
  Surroundings::Instance().registerMessages();
}

}  // namespace

engine::Task<> Boot::PrepareAsync(RootBehaviour& root) {
  // Started here but awaited last, so the initialisation runs during the animation. The cast
  // throws if the scene's root isn't a BootRootBehaviour.
  const auto splash = dynamic_cast<BootRootBehaviour&>(root).PlaySplash();
  engine::LogInfo("DataPath " + engine::AppFolders().data.string());
  // A failure doesn't stop the start; LoadSounds passes it on to the title.
  brokenApk = !co_await CopyExpansionFiles();
  app::LocalPushNotification::Instance().AllClear();

  co_await InitializeShared();

  engine::GlobalShaderValues().Set("BackgroundVisibility", 1.f);
  Surroundings::Instance().handleRealtimeErrors();
  co_await splash;
}

engine::Task<> Boot::PostAsync(RootBehaviour&) {
  // The scene owns the subscription, so the callback can't outlive the `this` that it captures.
  Subscriptions() << engine::FrameLoop::Current().AfterFrames(1, [this] { LoadSounds(); });
  return engine::Finished();
}

void Boot::LoadSounds() const {
  audio::Sound::Instance().LoadInBuild();
  if (!brokenApk) return Done();
  const auto arg = std::make_shared<TitleArg>();
  arg->brokenApk = true;
  Transition::Next("title", arg);
}

engine::Task<> Reboot::PrepareAsync(RootBehaviour&) {
  const Surroundings& others = Surroundings::Instance();
  co_await others.leaveRealtime();
  assets::AsyncLoadingManager::Instance().Destroy();
  // Pending writes must finish before InitializeShared loads the save data again.
  co_await app::SaveData::Instance().WaitForSaveCompleted();
  app::Hanger::DestroyHanger();
  co_await engine::NextFrame();
  Window::Instance().Reboot();               // not before: the services had their views on it
  assets::SpawningPool::Resident().Clear();  // its dialogs follow the window that is gone

  co_await InitializeShared();

  audio::BgmHelper::Stop();
  // The built-in sounds stay loaded, which is why this scene doesn't call LoadInBuild as Boot
  // does.
  audio::Sound::Instance().UnloadWithoutInBuild();
  others.handleRealtimeErrors();
  Done();
}

}  // namespace scene
