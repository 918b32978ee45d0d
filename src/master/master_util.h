// Finds texts by the text_* ids of other rows, and the game's constants by name.

#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/values/time_span.h"

namespace master {

template <class T>
concept ConstantValue = std::same_as<T, int32_t> || std::same_as<T, uint32_t> || std::same_as<T, int64_t> ||
                        std::same_as<T, uint64_t> || std::same_as<T, float> || std::same_as<T, double> ||
                        std::same_as<T, bool> || std::same_as<T, engine::TimeSpan> || std::same_as<T, std::string>;

struct MasterUtil {
  // Empty if the text is missing, which is logged.
  static const std::string& GetText(uint32_t id);

  // Returns the current value of a constant: `GetConstantValue<int32_t>("minimum_retry_num", 3)`. If it is missing or
  // no T, logs that and returns the second argument.
  template <ConstantValue T>
  static T GetConstantValue(std::string_view key, std::type_identity_t<T> valueIfNotFound = {});
  template <ConstantValue T>
  static std::optional<T> TryGetConstantValue(std::string_view key);
};

}  // namespace master
