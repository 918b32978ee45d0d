// What the tables hold by name: the texts that rows refer to by text_* ids, and the constants that tune the game.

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
  // Empty when the text is missing, and the log says so.
  static const std::string& GetText(uint32_t id);

  // `GetConstantValue<int32_t>("minimum_retry_num", 3)`: the value that is in force now. Without one, or when it can't
  // be read as a T, the other one, and the log says so.
  template <ConstantValue T>
  static T GetConstantValue(std::string_view key, std::type_identity_t<T> valueIfNotFound = {});
  template <ConstantValue T>
  static std::optional<T> TryGetConstantValue(std::string_view key);
};

}  // namespace master
