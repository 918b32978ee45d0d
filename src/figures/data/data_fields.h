// Plain structs that are read from JSON assets. A struct lists its members once; they are the keys of the file, and
// what the file leaves out keeps its default:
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

// For a struct that adds members to those of its base.
#define DATA_FIELDS_AFTER(Base, ...)                \
  void ReadFields(::figures::FieldReader& reader) { \
    Base::ReadFields(reader);                       \
    reader.Read(#__VA_ARGS__, __VA_ARGS__);         \
  }

namespace figures {

class FieldReader {
 public:
  explicit FieldReader(const engine::Layout& layout) : layout(layout) {}

  // `names` is "a, b, c" and must outlive the reader.
  template <class... Values>
  void Read(std::string_view names, Values&... values) {
    (ReadOne(TakeName(names), values), ...);
  }

  // Throws a FormatError for a key that nobody read: it is a typing mistake.
  void RejectUnknownKeys() const;

 private:
  // Enumerators are written by name, or by number where they have none.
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

// Beside Layout, so that it is found for structs of any namespace.
namespace engine {

template <figures::HasDataFields T>
void ReadValue(const Layout& layout, T& value) {
  figures::FieldReader reader(layout);
  value.ReadFields(reader);
  reader.RejectUnknownKeys();
}

}  // namespace engine
