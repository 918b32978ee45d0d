// A part of a layout file: the settings of an object, a component or a field.

#pragma once

#include <cstdint>
#include <functional>
#include <glm/fwd.hpp>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/text/names.h"

namespace engine {

struct LayoutEntry;

// Immutable, so that merged layouts share their common parts. Reading a value of the wrong type throws FormatError.
class Layout {
 public:
  Layout() = default;  // empty, so that defaults apply
  explicit Layout(std::nullptr_t) : value(nullptr) {}
  explicit Layout(int64_t number) : value(number) {}
  explicit Layout(std::string text);
  explicit Layout(std::vector<Layout> items);
  explicit Layout(std::vector<LayoutEntry> entries);  // sorted by name
  static Layout Parse(std::string_view text);

  explicit operator bool() const { return value.index() != 0; }
  bool IsNone() const;    // null, which leaves the part out
  bool IsNumber() const;  // a number of elements
  bool IsText() const;
  bool IsList() const;
  bool IsRecord() const;
  size_t Size() const;
  // Returns an empty layout for a missing element.
  const Layout& operator[](size_t index) const;
  const Layout& operator[](std::string_view name) const;
  const std::vector<Layout>& Items() const;
  const std::vector<LayoutEntry>& Entries() const;
  std::vector<std::string> Names() const;
  // Returns this layout, completed by the values of `below`. "@components" are merged by "@type".
  Layout Over(const Layout& below) const;
  Layout With(std::string_view name, Layout entry) const;
  Layout Without(std::string_view name) const;
  bool IsSame(const Layout& other) const { return value == other.value; }  // compares identity, not content
  // Throws FormatError if the layout has another key, to detect typing errors.
  void ExpectOnly(std::initializer_list<std::string_view> known) const;

  double Number() const;
  int64_t Integer() const;
  bool Flag() const;
  std::string Text() const;

  // Reads any type for which there is a ReadValue function.
  template <class T>
  void Read(T& value) const;

 private:
  struct Json;
  template <class T>
  using Part = std::shared_ptr<const T>;

  [[noreturn]] void ThrowUnreadable() const;

  std::variant<std::monostate, std::nullptr_t, bool, int64_t, double, Part<std::string>, Part<std::vector<Layout>>,
               Part<std::vector<LayoutEntry>>>
      value;
};

struct LayoutEntry {
  std::string name;
  Layout value;
};

// Loads a layout from the newest open asset bundle that has it, or from the built-in resources; empty if there is none.
Layout LoadLayout(const std::string& path);
// Loads the file that a layout names by its key "from". That file may not name another, as a circle would never end.
void ReadFrom(const Layout& from, const std::function<void(const Layout&)>& read);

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
