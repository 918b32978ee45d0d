// Services with one instance, created at first use:
//
//   class SaveData : public app::Singleton<SaveData> { … };
//   SaveData::Instance().SaveAsync().Forget();
//
// A soft reset destroys them all; each is created anew at its next use. A Singleton<T, Lifetime::Process>, such as the
// server's clock, survives it. Main thread only.

#pragma once

#include <boost/core/demangle.hpp>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/task.h"

namespace app {

enum class Lifetime { UntilSoftReset, Process };

// Destroys the singletons at a soft reset.
class Hanger {
 public:
  // Starts a soft reset: at the end of this frame forgotten tasks are cancelled and the services destroyed.
  static void DestroyHanger() {
    const auto release = [] {
      engine::CancelForgottenTasks();  // before the services, which the tasks may use
      Release(std::exchange(Hooks(Lifetime::UntilSoftReset), {}));
    };
    engine::FrameLoop::Current().Once(engine::Phase::Destruction, release).Forget();
  }

  static bool IsReleasing() { return isReleasing; }

  // Calls `release` when the singletons of that lifetime are destroyed.
  static void OnDestroyed(std::function<void()> release, Lifetime lifetime = Lifetime::UntilSoftReset) {
    Hooks(lifetime).push_back(std::move(release));
  }

  // For tests: also resets the singletons that survive a soft reset, as if the client had just started.
  static void ResetProcessState() {
    for (const auto lifetime : {Lifetime::UntilSoftReset, Lifetime::Process}) {
      while (!Hooks(lifetime).empty()) Release(std::exchange(Hooks(lifetime), {}));
    }
  }

 private:
  using List = std::vector<std::function<void()>>;

  // This list is never destroyed: at the end of the process, services could outlive what they depend on.
  static List& Hooks(Lifetime lifetime) {
    static auto* const lists = new List[2];
    return lists[static_cast<int>(lifetime)];
  }

  // Later services are released first, as they may use earlier ones.
  static void Release(List hooks) {
    isReleasing = true;
    const rx::Guard done([] { isReleasing = false; });
    for (; !hooks.empty(); hooks.pop_back()) hooks.back()();
  }

  static inline bool isReleasing = false;
};

template <class T, Lifetime lifetime = Lifetime::UntilSoftReset>
class Singleton {
 public:
  static T& Instance() {
    if (!instance) {
      // This is logged instead of thrown, because the caller is usually a destructor.
      if (Hanger::IsReleasing()) {
        engine::LogError(boost::core::demangle(typeid(T).name()) +
                         " is made while the singletons are being released; test Exists() first.");
      }
      const std::shared_ptr<T> made(new T);
      instance = made.get();
      Hanger::OnDestroyed([made] { Drop(*made); }, lifetime);
    }
    return *instance;
  }
  static bool Exists() { return instance != nullptr; }

 private:
  // Services notify others of their end in OnDestroy(): until it returns, Instance() still finds them.
  static void Drop(T& service) {
    if constexpr (requires { service.OnDestroy(); }) service.OnDestroy();
    instance = nullptr;
  }

  static inline T* instance = nullptr;
};

}  // namespace app
