// A range of property numbers, with one number for each value of an ascending list.

#pragma once

#include <algorithm>
#include <cstddef>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace realtime {

template <class T>
class IndexSection {
 public:
  IndexSection(int start, std::vector<T> values) : start(start), values(std::move(values)) {}

  // One past the last number, so the next section can start here; equal to the start if the list
  // is empty.
  int End() const { return start + static_cast<int>(values.size()); }

  // The binary search needs ascending values. In a section starting at 13 with the values 2, 5 and
  // 9, value 5 gives 14.
  int IndexOf(T value) const {
    const auto found = std::ranges::lower_bound(values, value);
    // A missing value yields its successor or the end, hence both checks.
    if (found != values.end() && *found == value) return start + static_cast<int>(found - values.begin());
    throw engine::ArgumentError(engine::Format("Value not found {0} {1}.", engine::TypeName<T>(), Name(value)),
                                "value");
  }

  // The inverse of IndexOf: in that section, index 14 is place 1 and gives 5.
  T ValueAt(int index) const {
    const int place = index - start;
    if (place >= 0 && index < End()) return values[static_cast<size_t>(place)];
    throw engine::ArgumentOutOfRange(
        engine::Format("Index out of range {0} {1}/{2}.", engine::TypeName<T>(), place, values.size()), "index");
  }

 private:
  static std::string Name(T value) {
    if constexpr (std::is_enum_v<T>) {
      return engine::EnumName(value);
    } else {
      return std::to_string(value);
    }
  }

  int start;
  std::vector<T> values;
};

}  // namespace realtime
