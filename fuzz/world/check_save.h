// What the world has accepted from clients must be possible to save and to read again.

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
