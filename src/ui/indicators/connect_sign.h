// The "connecting" sign above all screens, controlled by app::ConnectIndicator.

#pragma once

#include "app/singleton.h"
#include "engine/scene/component.h"

namespace engine {
class Text;
}

namespace ui {

class ConnectSignView : public engine::Component {
 public:
  ConnectSignView();
  ~ConnectSignView() override;

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> text{this, "text"};
};

class ConnectSign : public app::Singleton<ConnectSign> {
 public:
  ~ConnectSign();
  // Called when the client starts, and after each soft reset. Only the first call has an effect, and only if there is a
  // window.
  void Setup();

 private:
  engine::Weak<ConnectSignView> view;
};

}  // namespace ui
