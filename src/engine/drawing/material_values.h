// Reads a material's values for the renderer. A value of the wrong type or a non-finite one is logged once and ignored.

#pragma once

#include <cmath>
#include <set>

#include "engine/graphics/material.h"
#include "engine/log.h"

namespace engine {

// Holds plain pointers, so it must not outlive the material or the overriding values.
class MaterialValues {
 public:
  // Both may be null.
  explicit MaterialValues(const Material* material, const ShaderValues* over = nullptr)
      : material(material), over(over) {}

  bool ShaderHas(std::string_view word) const { return material && material->shader.find(word) != std::string::npos; }

  template <class T>
  T Get(std::string_view property, T otherwise = {}) const {
    // A value in `over` hides the material's even if it has the wrong type: the result is then
    // `otherwise`, not the material's value. A missing value gives `otherwise` without a log
    // entry.
    const ShaderValues::Value* value = over ? over->Find(property) : nullptr;
    if (!value && material) value = material->Find(property);
    if (!value) return otherwise;
    if (const T* const found = std::get_if<T>(value); found && IsSound(*found)) return *found;
    // Each type T has its own set, in which materials of the same name share an entry.
    static std::set<std::string> logged;
    const auto name = std::string(property) + " of the material " + (material ? material->name : "(none)");
    if (logged.insert(name).second) LogError(name + " has the wrong type or isn't finite.");
    return otherwise;
  }

 private:
  static bool IsSound(float value) { return std::isfinite(value); }
  // One NaN or infinity spoils the sum, so a single test covers the four parts.
  static bool IsSound(const Color& value) { return std::isfinite(value.r + value.g + value.b + value.a); }
  static bool IsSound(const glm::vec4& value) { return std::isfinite(value.x + value.y + value.z + value.w); }
  static bool IsSound(const TexturePtr&) { return true; }

  const Material* material;
  const ShaderValues* over;
};

}  // namespace engine
