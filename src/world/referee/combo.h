// Counts a fighter's blows that land without a miss or a pause. The table "combo" names the passive skills that apply
// from a certain count on.

#pragma once

#include <cstdint>

namespace pmaster {
class Combo;
}

namespace world {

class Combo {
 public:
  void Land();
  void End() { *this = {}; }
  void Advance(float seconds);

  int32_t Count() const { return count; }
  int32_t Level() const;
  uint32_t SkillId() const;                     // its name is shown for the level; 0 before level 1
  double StatRate(uint32_t targetParam) const;  // added to the stat's multiplier

 private:
  int32_t count = 0;
  const pmaster::Combo* level = nullptr;
  float left = 0;
};

}  // namespace world
