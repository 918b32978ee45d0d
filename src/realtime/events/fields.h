// Passes the members of a plain struct to a function, in the order of their declaration.

#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>
#include <vector>

namespace realtime {

template <class T>
constexpr bool IsArray = false;
template <class T>
constexpr bool IsArray<std::vector<T>> = true;

// Converts to any type; used to count the members of a struct.
struct AnyValue {
  template <class T>
  operator T() const;
};

template <class T, size_t... Index>
constexpr bool TakesValues(std::index_sequence<Index...>) {
  return requires { T{(void(Index), AnyValue())...}; };
}

template <class T, size_t Count = 1>
constexpr size_t CountFields() {
  if constexpr (TakesValues<T>(std::make_index_sequence<Count + 1>())) {
    return CountFields<T, Count + 1>();
  } else {
    return Count;
  }
}

template <class T, class Visitor>
constexpr void VisitFields(T& record, const Visitor& visit) {
  constexpr size_t count = CountFields<std::remove_const_t<T>>();
  // clang-format off
#define FIELDS(number, ...) \
  if constexpr (count == number) { auto& [__VA_ARGS__] = record; visit(__VA_ARGS__); }
  FIELDS(1, a)
  else FIELDS(2, a, b)
  else FIELDS(3, a, b, c)
  else FIELDS(4, a, b, c, d)
  else FIELDS(5, a, b, c, d, e)
  else FIELDS(6, a, b, c, d, e, f)
  else FIELDS(7, a, b, c, d, e, f, g)
  else FIELDS(8, a, b, c, d, e, f, g, h)
  else FIELDS(9, a, b, c, d, e, f, g, h, i)
  else FIELDS(12, a, b, c, d, e, f, g, h, i, j, k, l)
  else FIELDS(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
  else FIELDS(18, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r)
  else static_assert(count == 0, "add a line for a struct of this size");
#undef FIELDS
  // clang-format on
}

}  // namespace realtime
