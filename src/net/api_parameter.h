// The fields of a request, sent in this order; names may repeat:
//
//   {{"name", name}, {"is_open", true}}
//   ApiParameter().AddEach("target_player_id", players).Add("count", 3)
//
// Numbers and enumerators are sent as decimal text, booleans as 1 and 0.

#pragma once

#include <charconv>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/net/http_request.h"

namespace net {

template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
std::string FieldText(T value) {
  if constexpr (std::is_enum_v<T>)
    return FieldText(static_cast<std::underlying_type_t<T>>(value));
  else if constexpr (std::is_same_v<T, bool>)
    return value ? "1" : "0";
  else {
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};
  }
}
inline std::string FieldText(std::string_view text) { return std::string(text); }

// For the few flags that the server expects as words.
inline std::string_view TrueOrFalse(bool value) { return value ? "True" : "False"; }

class ApiParameter {
 public:
  struct Field {
    template <class T>
    Field(std::string_view name, const T& value) : name(name), value(FieldText(value)) {}
    std::string name, value;
  };

  ApiParameter() = default;
  ApiParameter(std::initializer_list<Field> fields) {
    for (const auto& field : fields) param.emplace_back(field.name, field.value);
  }

  template <class T>
  ApiParameter& Add(std::string_view name, const T& value) {
    return param.emplace_back(name, FieldText(value)), *this;
  }
  // Adds a field for each element.
  template <class Range>
  ApiParameter& AddEach(std::string_view name, const Range& values) {
    for (const auto& value : values) Add(name, value);
    return *this;
  }

  const engine::HttpForm& Get() const { return param; }
  size_t Count() const { return param.size(); }

 private:
  engine::HttpForm param;
};

}  // namespace net
