/*
 * Numbers the steps of accumulating buffs so that each pair of kind and step has its own code.
 */
#include "realtime/events/data_packers.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace realtime {

int16_t AccumBuffDebuffPacker::Pack(uint8_t value, int32_t number) {
  // Step 6 of kind 3 would give 21, the code of step 1 of kind 4.
  if (number < 1 || number > NumberLimit) {
    throw engine::ArgumentOutOfRange(engine::Format("number:{0}, min:1, max:{1}.", number, NumberLimit), "number");
  }
  // At most 255 * 5 + 5 = 1280, which fits.
  return static_cast<int16_t>(value * NumberLimit + number);
}

std::vector<int16_t> AccumBuffDebuffPacker::CreateAccumBuffs(const std::vector<uint8_t>& buffs) {
  std::vector<int16_t> codes;
  for (const auto buff : buffs) {
    for (int32_t number = 1; number <= NumberLimit; ++number) codes.push_back(Pack(buff, number));
  }
  return codes;
}

}  // namespace realtime
