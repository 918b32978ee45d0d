/*
 * Looks up texts by id and constants by key. A constant passes from an index of rows by key,
 * through a choice by dates, daily hours and priority, to the conversion of its text into the
 * requested type. TryGetConstantValue logs exceptions on that path and returns nullopt, and
 * GetConstantValue adds the fallback.
 */
#include "master/master_util.h"

#include <unordered_map>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "engine/text/parse_number.h"
#include "master/look_up.h"
#include "pmaster/system.pb.h"

namespace master {
namespace {

using app::AppDateTime;
using pmaster::Constant;

// The map keys are views of strings in the rows, so the index must not outlive its tables.
struct ConstantsByKey {
  explicit ConstantsByKey(const MasterData& data) {
    for (const auto* row : data.Get<Constant>()) rows[row->key()].push_back(row);
  }
  std::unordered_map<std::string_view, List<Constant>> rows;
};

// Tells whether a constant is valid at a time: within its dates and, if set, its daily hours. Start and end are
// excluded.
bool IsInForce(const Constant& row, engine::DateTime now) {
  if (!AppDateTime::IsAfter(now, row.open_date()) || !AppDateTime::IsBefore(now, row.close_date())) return false;
  // Equal times mean no daily limit. Otherwise, 09:00 to 17:00 admits 12:00 but neither 09:00 nor
  // 17:00.
  if (row.open_time() == row.close_time()) return true;
  return AppDateTime::ParseTimeSpan(row.open_time()) < now.TimeOfDay() &&
         now.TimeOfDay() < AppDateTime::ParseTimeSpan(row.close_time());
}

// Finds the valid row with the lowest priority; of equal ones the last.
RowPtr<Constant> FindConstant(std::string_view key) {
  const auto& constants = MasterRepository::Derived<ConstantsByKey>().rows;
  const auto rows = constants.find(key);
  if (rows == constants.end()) throw engine::KeyNotFound("There is no constant '" + std::string(key) + "'.");
  const auto now = AppDateTime::Now();
  // Stays null if the key exists but no row is valid now, whereas an unknown key throws. Valid
  // rows with priorities 2, 1, 1 give the third, as `<=` lets a later equal one win.
  const Constant* chosen = nullptr;
  for (const auto* row : rows->second)
    if ((!chosen || row->priority() <= chosen->priority()) && IsInForce(*row, now)) chosen = row;
  return chosen;
}

template <class Number>
Number Read(std::string_view text) {
  if (const auto number = engine::ParseNumber<Number>(text)) return *number;
  throw engine::FormatError("'" + std::string(text) + "' is no " + engine::TypeName<Number>() + ".");
}
template <>
bool Read(std::string_view text) {
  // Only the exact text "0" is false; "1" and "00" are both true.
  return text != "0";
}
template <>
std::string Read(std::string_view text) {
  return std::string(text);
}
template <>
engine::TimeSpan Read(std::string_view text) {
  if (const auto span = engine::TimeSpan::Parse(text)) return *span;
  throw engine::FormatError("'" + std::string(text) + "' is no length of time.");
}

}  // namespace

const std::string& MasterUtil::GetText(uint32_t id) {
  if (const auto text = FirstWith<&pmaster::TextLang::id>(id)) return text->text();
  engine::LogError(engine::Format("Text(id={0}) not found.", id));
  return pmaster::TextLang::default_instance().text();
}

template <ConstantValue T>
std::optional<T> MasterUtil::TryGetConstantValue(std::string_view key) {
  try {
    if (const auto row = FindConstant(key)) return Read<T>(row->value());
  } catch (...) {
    engine::LogException(std::current_exception());
  }
  return std::nullopt;
}

template <ConstantValue T>
T MasterUtil::GetConstantValue(std::string_view key, std::type_identity_t<T> valueIfNotFound) {
  if (auto value = TryGetConstantValue<T>(key)) return *std::move(value);
  engine::LogError(std::string(key) + "=not found");
  return valueIfNotFound;
}

// The templates are defined in this file, so a type added to ConstantValue also needs a line here,
// or its callers fail to link.
#define READS(T)                                                                      \
  template std::optional<T> MasterUtil::TryGetConstantValue<T>(std::string_view key); \
  template T MasterUtil::GetConstantValue<T>(std::string_view key, std::type_identity_t<T> valueIfNotFound);
READS(int32_t)
READS(uint32_t)
READS(int64_t)
READS(uint64_t)
READS(float)
READS(double)
READS(bool)
READS(engine::TimeSpan)
READS(std::string)
#undef READS

}  // namespace master
