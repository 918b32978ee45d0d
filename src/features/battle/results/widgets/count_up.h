// A number that counts up.
//
//   count->Setup(before, after);   // and after the next layout pass:
//   count->SetTextWidth();
//   count->SetText();
//   co_await count->Run();

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/ui/text.h"

namespace battle {

class CountUp : public engine::Component {
 public:
  void Setup(uint32_t from, uint32_t to);  // lays out the final number invisibly
  void SetTextWidth();                     // fixes the width, so that other views don't move during the count
  void SetText();                          // shows the first number
  engine::Task<> Run();

 private:
  engine::Ref<engine::Text> value{this, "value"};
  engine::Setting<float> duration{this, "duration", 0.6f};
  uint32_t before = 0, after = 0;
};

}  // namespace battle
