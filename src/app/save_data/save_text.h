// Converts values to the texts in a save file and back. An invalid text returns `otherwise`.

#pragma once

#include <charconv>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/values/date_time.h"

namespace app {

std::string ToSaveText(engine::DateTime value);  // in whole seconds
engine::DateTime FromSaveText(std::string_view text, engine::DateTime otherwise);

// Numbers are restored exactly. Enumerators are saved as numbers, bools as "True" or "False".
template <class T>
concept SimpleValue = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <SimpleValue T>
std::string ToSaveText(T value) {
  if constexpr (std::is_same_v<T, bool>) {
    return value ? "True" : "False";
  } else if constexpr (std::is_enum_v<T>) {
    return ToSaveText(static_cast<std::underlying_type_t<T>>(value));
  } else {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
  }
}

template <SimpleValue T>
T FromSaveText(std::string_view text, T otherwise) {
  if constexpr (std::is_same_v<T, bool>) {
    return otherwise ? text != "False" : text == "True";
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<T>(FromSaveText(text, static_cast<std::underlying_type_t<T>>(otherwise)));
  } else {
    T value;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? value : otherwise;
  }
}

}  // namespace app
