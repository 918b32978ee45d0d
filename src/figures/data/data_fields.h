// Reads plain structs from JSON assets. A struct lists its members once; their names are the keys of the file, and
// missing keys keep the default:
//
//   struct FootEffectData {
//     std::string material;
//     int trigger = 0;
//     DATA_FIELDS(material, trigger)
//   };

#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/scene/layout.h"
#include "engine/ui/layout_values.h"

#define DATA_FIELDS(...) \
  void ReadFields(::figures::FieldReader& reader) { reader.Read(#__VA_ARGS__, __VA_ARGS__); }

// For a struct that extends the members of its base class.
#define DATA_FIELDS_AFTER(Base, ...)                \
  void ReadFields(::figures::FieldReader& reader) { \
    Base::ReadFields(reader);                       \
    reader.Read(#__VA_ARGS__, __VA_ARGS__);         \
  }

namespace figures {

class FieldReader {
 public:
  explicit FieldReader(const engine::Layout& layout) : layout(layout) {}

  // `names` is a list such as "a, b, c" and must outlive the reader.
  template <class... Values>
  void Read(std::string_view names, Values&... values) {
    (ReadOne(TakeName(names), values), ...);
  }

  // Throws FormatError for a key that no member has read, such as a misspelled one.
  void RejectUnknownKeys() const;

 private:
  // Reads an enumerator by its name, or by its number if it has no name.
  template <class T>
  void ReadOne(std::string_view name, T& value) {
    const engine::Layout given = layout[name];
    if (!given) return;
    if constexpr (std::is_enum_v<T>) {
      if (given.IsNumber()) {
        value = static_cast<T>(given.Integer());
        return;
      }
    }
    given.Read(value);
  }
  std::string_view TakeName(std::string_view& names);

  const engine::Layout& layout;
  std::vector<std::string_view> known;
};

template <class T>
concept HasDataFields = requires(T& value, FieldReader& reader) { value.ReadFields(reader); };

}  // namespace figures

// In the namespace of Layout, so that it is found for structs of any namespace.
namespace engine {

template <figures::HasDataFields T>
void ReadValue(const Layout& layout, T& value) {
  figures::FieldReader reader(layout);
  value.ReadFields(reader);
  reader.RejectUnknownKeys();
}

}  // namespace engine
