// Videos for a reward where no advertiser has any: the game shows its own films, one after the other.

#pragma once

#include "engine/device/rewarded_video.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class MovieSurface;
class Text;
}  // namespace engine

namespace ui {

// Covers everything until the film is over, has failed or was closed.
class OwnVideoView : public engine::Component {
 public:
  OwnVideoView();
  ~OwnVideoView() override;

  enum class End { Watched, Closed, Failed };
  rx::Observable<End> ObserveEnd() const { return end; }

 protected:
  void Created() override;
  void Update() override;

 private:
  void Leave(End how);

  engine::Ref<engine::MovieSurface> movie{this, "movie"};
  engine::Ref<engine::Text> remainingText{this, "remainingText"};
  engine::Ref<engine::Button> closeButton{this, "closeButton"};

  rx::Subject<End> end;
};

class OwnVideo : public engine::RewardedVideo {
 public:
  bool IsOffered() const override { return true; }
  bool IsReady() const override { return true; }
  void Show() override;

 private:
  rx::CompositeDisposable watching;
};

}  // namespace ui
