// A speech balloon over a party member. It shows each line once, in order, and then hides.

#pragma once

#include <deque>
#include <string>

#include "engine/scene/component.h"
#include "engine/scene/fields.h"

namespace engine {
class Text;
}
namespace ui {
class TweenInvokerForWindow;
}

namespace social {

class PartyChatBalloonView : public engine::Component {
 public:
  PartyChatBalloonView();
  void EnqueueMessage(std::string text);

 private:
  void Created() override;
  void Update() override;
  engine::Task<> ShowLines();

  engine::Ref<engine::Text> message{this, "message"};
  engine::Ref<ui::TweenInvokerForWindow> tween{this, "tween"};  // animates the balloon itself
  // Seconds to show a line: at least M if another line waits, otherwise N.
  engine::Setting<float> durationM{this, "durationM", 2}, durationN{this, "durationN", 3};
  std::deque<std::string> messageQueue;
  bool isShowing = false;
};

}  // namespace social
