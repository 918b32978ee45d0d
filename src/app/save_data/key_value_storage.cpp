#include "app/save_data/key_value_storage.h"

#include <nlohmann/json.hpp>

#include "app/save_data/save_data.h"
#include "engine/text/base64.h"

namespace app {

KeyValueStorage::Table KeyValueStorage::Load(SaveDataKey key) {
  const auto text = SaveData::Instance().GetData(key);
  if (!text || text->empty()) return {};
  try {
    return nlohmann::json::parse(engine::DecodeBase64(*text).value_or("")).get<Table>();
  } catch (const nlohmann::json::exception&) {
    return {};
  }
}

void KeyValueStorage::Save(SaveDataKey key, const Table& table) {
  SaveData::Instance().SetData(key, std::optional(engine::EncodeBase64(nlohmann::json(table).dump())));
}

}  // namespace app
