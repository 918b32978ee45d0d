// A few small values that the client keeps between two runs. Save() writes them to the disk.

#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class Preferences {
 public:
  explicit Preferences(std::filesystem::path file);

  bool Has(std::string_view key) const { return values.contains(key); }
  // Returns `otherwise` if the value is missing or has another type.
  std::string GetString(std::string_view key, std::string_view otherwise = "") const;
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void Delete(std::string_view key);
  // Replaces the file atomically; only the owner may read it. Throws if writing fails.
  void Save() const;

  const std::filesystem::path& File() const { return file; }

 private:
  using Value = std::variant<std::string, int, float>;
  void Set(std::string_view key, Value value) { values.insert_or_assign(std::string(key), std::move(value)); }
  void Load();

  std::filesystem::path file;
  std::map<std::string, Value, std::less<>> values;
};

// The client's preferences, in its persistent folder; main thread only.
Preferences& AppPreferences();

}  // namespace engine
