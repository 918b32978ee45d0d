// A piece of a layout file: what it says about an object, a part or a setting.

#pragma once

#include <cstdint>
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

// Never changes, so that layouts made from others share what they have in common. Reading what has the wrong type
// throws a FormatError.
class Layout {
 public:
  Layout() = default;  // empty: defaults apply
  explicit Layout(std::nullptr_t) : value(nullptr) {}
  explicit Layout(int64_t number) : value(number) {}
  explicit Layout(std::string text);
  explicit Layout(std::vector<Layout> items);
  explicit Layout(std::vector<LayoutEntry> entries);  // in the order of their names
  static Layout Parse(std::string_view text);

  explicit operator bool() const { return value.index() != 0; }
  bool IsNone() const;    // null: the part is to be missing
  bool IsNumber() const;  // so many of them
  bool IsText() const;
  bool IsList() const;
  bool IsRecord() const;
  size_t Size() const;
  // What isn't there is empty.
  const Layout& operator[](size_t index) const;
  const Layout& operator[](std::string_view name) const;
  const std::vector<Layout>& Items() const;
  const std::vector<LayoutEntry>& Entries() const;
  std::vector<std::string> Names() const;
  // This layout, with another filling in what it leaves unset. "@components" are merged by their "@type".
  Layout Over(const Layout& below) const;
  Layout With(std::string_view name, Layout entry) const;
  Layout Without(std::string_view name) const;
  bool IsSame(const Layout& other) const { return value == other.value; }  // the same piece, not an equal one
  // Throws FormatError for any other name: a typing error would otherwise go unnoticed.
  void ExpectOnly(std::initializer_list<std::string_view> known) const;

  double Number() const;
  int64_t Integer() const;
  bool Flag() const;
  std::string Text() const;

  // Any type that has a ReadValue.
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
