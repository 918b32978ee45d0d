// Views for the progress of loading.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace ui {

class TweenInvokerForWindow;

class LoadingGaugeViewBase : public engine::Component {
 public:
  ~LoadingGaugeViewBase() override;
  engine::Task<> Enter() const;
  engine::Task<> Exit() const;
  virtual void SetRate(float rate) = 0;  // 0 to 1
  virtual void SetCurrentCount(int) {}
  virtual void SetMaxCount(int) {}
  virtual void EnableRaycastBlock(bool) {}  // tells whether it blocks touches on the screen below

 protected:
  LoadingGaugeViewBase();

 private:
  engine::Ref<TweenInvokerForWindow> invoker{this, "invoker", engine::OnSelf, engine::Optional};
};

class LoadingGaugeView : public LoadingGaugeViewBase {
 public:
  LoadingGaugeView();
  ~LoadingGaugeView() override;
  void SetRate(float rate) override;
  void SetCurrentCount(int count) override;
  void SetMaxCount(int count) override;
  void EnableRaycastBlock(bool isOn) override;

 protected:
  void Created() override;

 private:
  void ShowCount();

  engine::Ref<engine::SceneObject> raycastBlocker{this, "raycastBlocker"};
  engine::Ref<engine::Text> loadingCount{this, "loadingCount", engine::Optional};
  engine::Ref<engine::Text> progressPercent{this, "progressPercent"};
  engine::Ref<engine::Slider> slider{this, "slider"};
  int maxCount = 1, currentCount = 1;
};

// The gauge that is shown during a movie.
class MovieSceneLoadingGaugeView : public LoadingGaugeViewBase {
 public:
  MovieSceneLoadingGaugeView();
  ~MovieSceneLoadingGaugeView() override;
  void SetRate(float rate) override;

 protected:
  void Created() override { SetRate(0); }

 private:
  engine::Ref<engine::Text> progressPercent{this, "progressPercent"};
  engine::Ref<engine::Image> gauge{this, "gauge", engine::LaidOut{R"({ "type": "Filled" })"}};
};

}  // namespace ui
