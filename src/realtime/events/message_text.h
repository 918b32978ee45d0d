// Formats battle messages for the log. A message type defines its pattern in `Text`, with its members numbered from 0;
// without a pattern only the type's name is shown.
//
//   {2}      an array's elements, separated by commas
//   {2:\n#}  each element in place of "#", here on a line of its own

#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/events/fields.h"

namespace realtime {

struct ArrayText {
  std::vector<std::string> elements;
  std::string ToString(std::string_view pattern) const;
};

template <class T>
std::string ToText(const T& message);

template <class T>
engine::FormatValue ToFormatValue(const T& value) {
  if constexpr (std::is_enum_v<T>) {
    return engine::EnumName(value);
  } else if constexpr (std::is_constructible_v<engine::FormatValue, T>) {
    return value;
  } else if constexpr (IsArray<T>) {
    ArrayText array;
    for (const auto& element : value) array.elements.push_back(ToFormatValue(element).ToString());
    return array;
  } else {
    return ToText(value);
  }
}

template <class T>
std::string ToText(const T& message) {
  if constexpr (engine::WritesItself<T>) {
    return message.ToString();
  } else if constexpr (requires { T::Text; }) {
    std::vector<engine::FormatValue> values;
    VisitFields(message, [&](const auto&... fields) { (values.push_back(ToFormatValue(fields)), ...); });
    return engine::FormatAll(T::Text, values);
  } else {
    return engine::TypeName<T>();
  }
}

}  // namespace realtime
