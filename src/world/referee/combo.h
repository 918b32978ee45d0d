// Blows that land without a miss or a pause between them. The table "combo" says at how many of them which passive
// skills come into force.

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
  uint32_t SkillId() const;                     // that names the level for the player; 0 before the first
  double StatRate(uint32_t targetParam) const;  // added to the stat's multiplier

 private:
  int32_t count = 0;
  const pmaster::Combo* level = nullptr;
  float left = 0;
};

}  // namespace world
