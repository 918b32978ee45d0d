/*
 * Keeps the single set of global shader values, made on first use.
 */
#include "engine/graphics/material.h"

namespace engine {

ShaderValues& GlobalShaderValues() {
  static ShaderValues values;
  return values;
}

}  // namespace engine
