// Moves one gauge: it follows the asset loader or the steps of its caller, and glides instead of jumping.

#pragma once

#include <functional>

#include "engine/rx/subject.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class SceneObject;
}

namespace ui {

class LoadingGaugeViewBase;
class LoadingProgressReporter;

// What a gauge asks the asset loader in each frame.
struct LoadingFigures {
  std::function<int()> requests = [] { return 0; };             // that wait and want to be shown
  std::function<float()> requestProgress = [] { return 0.f; };  // of the one that loads
  std::function<float()> downloadProgress = [] { return 1.f; };
  std::function<int()> downloadedCount = [] { return 0; };
};

struct GaugeOptions {
  std::function<void()> onComplete = {};
  bool autoClose = true;
  int start = 0;           // how many are done already
  int max = kAllRequests;  // of how many
  int batch = 0;           // ends after so many; 0: at the maximum
  bool blocksTouches = true;
  static constexpr int kAllRequests = -1;
};

struct GaugeSteps {
  int index = 0;
  int count = 1;
  std::function<void(int next)> onStep = {};  // in each frame in which the gauge waits for the next step
  std::function<void()> onComplete = {};
  bool autoClose = true;
};

class LoadingProgressBase {
 public:
  static constexpr float DefaultSpeed = 0.1f;

  LoadingProgressBase(const LoadingGaugeViewBase& original, engine::SceneObject& parent, LoadingFigures figures);
  ~LoadingProgressBase();

  void Show(const GaugeOptions& options);        // by the number of requests
  void ShowBySize(const GaugeOptions& options);  // by the size of the downloads
  void ShowManual(const GaugeSteps& steps);      // by NextStep()
  void Show(const LoadingProgressReporter& reporter);
  void NextStep() { isNextStep = true; }

  void Hide();
  bool IsShow() const;
  // How far it moves in a frame at most. A hidden gauge has forgotten it.
  void SetSpeed(float value) { speed = value; }
  // Once, when it was hidden for the first time.
  rx::Observable<rx::Unit> ObserveManageHide() const { return manageHide; }

 private:
  engine::Task<> FollowCount(GaugeOptions options);
  engine::Task<> FollowSize(GaugeOptions options);
  engine::Task<> FollowSteps(GaugeSteps steps);
  void Appear();
  engine::Task<> Run(engine::Task<> monitor, std::function<void()> onComplete, bool autoClose);
  float Glide(float rate, float goal) const;
  engine::Task<> Leave();

  engine::Weak<LoadingGaugeViewBase> view;
  const LoadingFigures figures;
  float speed = DefaultSpeed;
  bool isNextStep = false;
  rx::Subject<rx::Unit> manageHide;
  rx::SerialDisposable moving, hiding;
};

}  // namespace ui
