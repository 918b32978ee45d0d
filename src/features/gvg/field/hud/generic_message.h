// Short messages over the field. The newest is at the bottom; each disappears after a few seconds.

#pragma once

#include <deque>

#include "engine/ui/text.h"

namespace gvg {

class GenericMessage : public engine::Component {
 public:
  // Starts to show the messages of WarSgl::EnqueueMessage.
  void Initialize();
  void SetMessage(const std::string& message);

 private:
  void Update() override;

  struct Item {
    engine::Weak<engine::Widget> plate;
    double shownUntil = 0;
    float height = 0;
  };
  engine::Template<engine::Widget> messagePrefab{this, "messagePrefab"};
  std::deque<Item> items;  // the oldest first
};

}  // namespace gvg
