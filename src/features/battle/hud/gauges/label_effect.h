// Counts the number in a label up or down to a new value. Its owner updates it in each frame.

#pragma once

#include <cstdint>

#include "engine/scene/weak.h"

namespace engine {
class Text;
}

namespace battle {

class LabelEffect {
 public:
  LabelEffect(engine::Text& label, int64_t initial, float seconds);

  void Set(int64_t value);
  void Update(float dt);
  void Disable();  // shows the final value at once

 private:
  void Show(int64_t value);

  engine::Weak<engine::Text> label;
  float time;
  float timer = 0;
  int64_t from, to, shown;
};

}  // namespace battle
