// Checks that the world's records can be saved and read again, whatever clients have sent.

#pragma once

#include "support/fuzzer.h"
#include "world/records.h"

namespace fuzz {

inline void CheckSave(const world::Records& records) {
  bool isWhole = false;
  try {
    world::Records again;
    again.Merge(records.ToText());
    isWhole = again == records;
  } catch (const engine::Error&) {
  }
  Require(isWhole, "What was saved isn't what is read.");
}

}  // namespace fuzz
