// Tuning assets: loaded at their first use and kept.

#pragma once

#include "engine/scene/settings.h"

namespace battle {

// The defaults of T when there is no such resource. One path for each T.
template <class T>
const T& Tuning(const char* path) {
  static const engine::Shared<T> loaded = engine::LoadSettings<T>(path);
  static const T defaults;
  return loaded ? *loaded : defaults;
}

}  // namespace battle
