// A material: the name of a shader and its values. docs/drawing.md lists the supported ones.

#pragma once

#include <glm/vec4.hpp>
#include <map>
#include <variant>

#include "engine/graphics/texture.h"
#include "engine/values/color.h"

namespace engine {

class ShaderValues {
 public:
  using Value = std::variant<float, Color, glm::vec4, TexturePtr>;

  void Set(std::string_view property, Value value) { values.insert_or_assign(std::string(property), std::move(value)); }
  bool Has(std::string_view property) const { return values.contains(property); }
  const Value* Find(std::string_view property) const {
    const auto found = values.find(property);
    return found == values.end() ? nullptr : &found->second;
  }
  // Returns zero or null for a value that is unset or has another type.
  template <class T>
  T Get(std::string_view property) const {
    const T* const value = std::get_if<T>(Find(property));
    return value ? *value : T{};
  }

 private:
  std::map<std::string, Value, std::less<>> values;
};

// Copies are independent of each other.
class Material : public ShaderValues {
 public:
  explicit Material(std::string name, std::string shader = {}) : name(std::move(name)), shader(std::move(shader)) {}

  TexturePtr MainTexture() const { return Get<TexturePtr>("_MainTex"); }

  void SetTag(std::string_view tag, std::string value) { tags.insert_or_assign(std::string(tag), std::move(value)); }
  std::string Tag(std::string_view tag, std::string otherwise = {}) const {
    const auto found = tags.find(tag);
    return found == tags.end() ? otherwise : found->second;
  }

  std::string name;
  std::string shader;

 private:
  std::map<std::string, std::string, std::less<>> tags;
};

using MaterialPtr = std::shared_ptr<Material>;

// Values that apply to every shader.
ShaderValues& GlobalShaderValues();

}  // namespace engine
