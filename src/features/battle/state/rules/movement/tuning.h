// Files with settings, which are loaded at their first use and kept.

#pragma once

#include "engine/scene/settings.h"

namespace battle {

// Returns the settings in the file, or the defaults of T if it doesn't exist. Each T needs a single path.
template <class T>
const T& Tuning(const char* path) {
  static const engine::Shared<T> loaded = engine::LoadSettings<T>(path);
  static const T defaults;
  return loaded ? *loaded : defaults;
}

}  // namespace battle
