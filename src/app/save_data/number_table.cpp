#include "app/save_data/number_table.h"

#include <nlohmann/json.hpp>

namespace app {

std::string ToSaveText(const NumberTable& table) {
  return nlohmann::json(static_cast<const std::map<uint32_t, uint32_t>&>(table)).dump();
}

NumberTable FromSaveText(std::string_view text, NumberTable otherwise) try {
  const auto read = nlohmann::json::parse(text).get<std::map<uint32_t, uint32_t>>();
  return {read.begin(), read.end()};
} catch (const nlohmann::json::exception&) {
  return otherwise;
}

}  // namespace app
