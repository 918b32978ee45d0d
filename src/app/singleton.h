// Services that there is one of, made when they are first asked for:
//
//   class SaveData : public app::Singleton<SaveData> { … };
//   SaveData::Instance().SaveAsync().Forget();
//
// A soft reset drops them all, and each starts anew at its next use. What must outlive it, such as the server's clock,
// is a Singleton<T, Lifetime::Process>. Main thread only.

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

// What the services hang on.
class Hanger {
 public:
  // The soft reset: at the end of this frame forgotten tasks are cancelled and the services are destroyed.
  static void DestroyHanger() {
    const auto release = [] {
      engine::CancelForgottenTasks();  // first: they may hold on to the services
      Release(std::exchange(Hooks(Lifetime::UntilSoftReset), {}));
    };
    engine::FrameLoop::Current().Once(engine::Phase::Destruction, release).Forget();
  }

  static bool IsReleasing() { return isReleasing; }

  // Runs `release` when it is destroyed.
  static void OnDestroyed(std::function<void()> release, Lifetime lifetime = Lifetime::UntilSoftReset) {
    Hooks(lifetime).push_back(std::move(release));
  }

  // For tests: as if the client had just been started.
  static void ResetProcessState() {
    for (const auto lifetime : {Lifetime::UntilSoftReset, Lifetime::Process}) {
      while (!Hooks(lifetime).empty()) Release(std::exchange(Hooks(lifetime), {}));
    }
  }

 private:
  using List = std::vector<std::function<void()>>;

  // Never destroyed: services must not outlive what they need when the process ends.
  static List& Hooks(Lifetime lifetime) {
    static auto* const lists = new List[2];
    return lists[static_cast<int>(lifetime)];
  }

  // The latest first: it may need the ones before.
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
      // Logged, not thrown: the caller is mostly a destructor.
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
  // A service with something to release that others react to does it in OnDestroy(): there it can still be reached.
  static void Drop(T& service) {
    if constexpr (requires { service.OnDestroy(); }) service.OnDestroy();
    instance = nullptr;
  }

  static inline T* instance = nullptr;
};

}  // namespace app
