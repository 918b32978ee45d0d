// A piece of a layout file: what it says about an object, a part or a setting.

#pragma once

#include <cstdint>
#include <glm/fwd.hpp>
#include <initializer_list>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/text/names.h"

namespace engine {

// Reading what has the wrong type throws a FormatError.
class Layout {
 public:
  Layout() = default;  // empty: defaults apply
  explicit Layout(nlohmann::json json);
  static Layout Parse(std::string_view text);

  explicit operator bool() const { return node != nullptr; }
  bool IsNone() const;    // null: the part is to be missing
  bool IsNumber() const;  // so many of them
  bool IsText() const;
  bool IsList() const;
  bool IsRecord() const;
  size_t Size() const;
  Layout operator[](size_t index) const;
  Layout operator[](std::string_view name) const;
  std::vector<std::string> Names() const;
  // This layout, with another filling in what it leaves unset. "@components" are merged by their "@type".
  Layout Over(const Layout& below) const;
  Layout Without(std::string_view name) const;
  // Throws FormatError for any other name: a typing error would otherwise go unnoticed.
  void ExpectOnly(std::initializer_list<std::string_view> known) const;
  const nlohmann::json& Json() const;

  double Number() const;
  int64_t Integer() const;
  bool Flag() const;
  std::string Text() const;

  // Any type that has a ReadValue.
  template <class T>
  void Read(T& value) const;

 private:
  static Layout Sharing(std::shared_ptr<const nlohmann::json> node);
  [[noreturn]] void ThrowUnreadable() const;

  std::shared_ptr<const nlohmann::json> node;  // keeps the whole file
};

// From the newest open asset bundle that has it, else from the built-in resources; empty if there is none.
Layout LoadLayout(const std::string& path);

void ReadValue(const Layout& layout, std::string& value);
void ReadValue(const Layout& layout, glm::vec2& value);
void ReadValue(const Layout& layout, glm::vec3& value);
void ReadValue(const Layout& layout, glm::vec4& value);

template <class T>
void ReadValue(const Layout& layout, std::vector<T>& value) {
  value.resize(layout.Size());
  for (size_t i = 0; i < value.size(); ++i) layout[i].Read(value[i]);
}

template <class T>
void Layout::Read(T& value) const {
  if constexpr (std::is_same_v<T, bool>) {
    value = Flag();
  } else if constexpr (std::is_enum_v<T>) {
    const std::string name = Text();
    for (int number = 0; number < 256; ++number) {
      if (EnumName(static_cast<T>(number)) == name) return void(value = static_cast<T>(number));
    }
    ThrowUnreadable();
  } else if constexpr (std::is_integral_v<T>) {
    if (!std::in_range<T>(Integer())) ThrowUnreadable();
    value = static_cast<T>(Integer());
  } else if constexpr (std::is_floating_point_v<T>) {
    value = static_cast<T>(Number());
  } else {
    ReadValue(*this, value);
  }
}

}  // namespace engine
