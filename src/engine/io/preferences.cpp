#include "engine/io/preferences.h"

#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/cbor.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/log.h"

namespace engine {
namespace {

template <class T, class Value>
T Read(const std::map<std::string, Value, std::less<>>& values, std::string_view key, T otherwise) {
  const auto found = values.find(key);
  const auto* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : otherwise;
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) : file(std::move(file)) { Load(); }

std::string Preferences::GetString(std::string_view key, std::string_view otherwise) const {
  return Read(values, key, std::string(otherwise));
}
int Preferences::GetInt(std::string_view key, int otherwise) const { return Read(values, key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) const { return Read(values, key, otherwise); }

void Preferences::Delete(std::string_view key) {
  if (const auto found = values.find(key); found != values.end()) values.erase(found);
}

// CBOR can store any string, even invalid UTF-8.
void Preferences::Save() const {
  auto all = nlohmann::json::object();
  for (const auto& [key, value] : values) std::visit([&, &name = key](const auto& v) { all[name] = v; }, value);
  const auto bytes = nlohmann::json::to_cbor(all);
  ReplaceFile(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void Preferences::Load() {
  const auto content = ReadFile(file);
  if (!content) return;
  const auto all = ParseCbor(*content);
  if (!all.is_object()) {
    const auto aside = SetAside(file);
    LogError("The preferences could not be read and start anew; the old file is now '" + aside.string() + "'.");
    return;
  }
  for (const auto& [key, value] : all.items()) {
    if (value.is_string())
      SetString(key, value.get_ref<const std::string&>());
    else if (value.is_number_integer())
      SetInt(key, value.get<int>());
    else if (value.is_number())
      SetFloat(key, value.get<float>());
  }
}

Preferences& AppPreferences() {
  static std::optional<Preferences> current;
  const auto file = AppFolders().persistent / "preferences";
  if (!current || current->File() != file) current.emplace(file);
  return *current;
}

}  // namespace engine
