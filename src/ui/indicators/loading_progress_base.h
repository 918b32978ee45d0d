// Moves a gauge smoothly, by the progress of the asset loader or by steps of the caller.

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

// The values of the asset loader that a gauge reads in each frame.
struct LoadingFigures {
  std::function<int()> requests = [] { return 0; };             // number of waiting requests with a visible progress
  std::function<float()> requestProgress = [] { return 0.f; };  // progress of the current request
  std::function<float()> downloadProgress = [] { return 1.f; };
  std::function<int()> downloadedCount = [] { return 0; };
};

struct GaugeOptions {
  std::function<void()> onComplete = {};
  bool autoClose = true;
  int start = 0;           // requests that are already done
  int max = kAllRequests;  // total number of requests
  int batch = 0;           // ends after this many requests; 0 ends at `max`
  bool blocksTouches = true;
  static constexpr int kAllRequests = -1;
};

struct GaugeSteps {
  int index = 0;
  int count = 1;
  std::function<void(int next)> onStep = {};  // called in each frame in which the gauge waits for NextStep()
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
  void ShowManual(const GaugeSteps& steps);      // by calls of NextStep()
  void Show(const LoadingProgressReporter& reporter);
  void NextStep() { isNextStep = true; }

  void Hide();
  bool IsShow() const;
  // Sets the maximum movement in a frame. Hiding the gauge resets it.
  void SetSpeed(float value) { speed = value; }
  // Emits once, when the gauge is first hidden.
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
  bool isNextStep = false, isLeaving = false;
  rx::Subject<rx::Unit> manageHide;
  rx::SerialDisposable moving, hiding;
};

}  // namespace ui
