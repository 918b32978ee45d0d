#include "world/spoiled_tables.h"

#include <algorithm>
#include <random>

#include "engine/errors.h"

namespace world {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

bool IsReference(const FieldDescriptor& field) { return field.name().find("_id") != std::string::npos; }

bool IsKind(const FieldDescriptor& field) {
  const std::string& name = field.name();
  return name.ends_with("type") || name.ends_with("category");
}

// A battle can't begin without these assets, so every server has them.
bool NamesBattleAsset(const FieldDescriptor& field) {
  return field.name() == "weapon_timeline_type" || field.name().ends_with("model_id") ||
         field.full_name() == "pmaster.ActiveSkillGroup.resource_id";
}

// Returns whether a field holds a kind, also under another name.
bool HoldsKind(const FieldDescriptor& field) {
  constexpr std::string_view kNames[] = {
      "size",  "race_id",      "camera_id",     "boss_start_id",     "role_id",
      "range", "effect_range", "effect_target", "enemy_pattern_num", "ally_pattern_num"};
  return (IsKind(field) && !NamesBattleAsset(field)) || std::ranges::count(kNames, field.name()) > 0;
}

// Returns whether a field is a reference, a kind, a text or a date. No server sends rows without their other numbers.
bool CanBeSpoiled(const FieldDescriptor& field) {
  if (field.is_repeated() || NamesBattleAsset(field)) return false;
  if (field.cpp_type() == FieldDescriptor::CPPTYPE_STRING) return true;
  return field.cpp_type() == FieldDescriptor::CPPTYPE_UINT32 &&
         (IsReference(field) || IsKind(field) || field.name().starts_with("text_"));
}

// Clears one field of the row or sets it to `unknown`, which is neither an id nor a member of any enumeration.
void SpoilRow(Message& row, uint32_t unknown, std::mt19937_64& random) {
  const auto& access = *row.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  access.ListFields(row, &fields);
  std::erase_if(fields, [](const auto* field) { return !CanBeSpoiled(*field); });
  if (fields.empty()) return;
  const auto* const field = fields[random() % fields.size()];
  // Many references are part of a key, and two rows with an empty one would have the same key.
  if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING || (!IsReference(*field) && random() % 3 == 0))
    access.ClearField(&row, field);
  else
    access.SetUInt32(&row, field, unknown);
}

}  // namespace

void SpoilTables(Message& tables, uint64_t seed, uint32_t oneIn) {
  std::mt19937_64 random(seed);
  uint32_t unknown = 60'000;  // counted up, since keys are unique; below 65,536, since some have 16 bits
  const auto& access = *tables.GetReflection();
  for (int i = 0; i < tables.GetDescriptor()->field_count(); ++i) {
    const auto* const table = tables.GetDescriptor()->field(i);
    // A row of these two is a whole dungeon with a scene of its own, so they stay as they are.
    if (table->name() == "contents" || table->name() == "contents_ancient_tower_ex") continue;
    for (int row = access.FieldSize(tables, table) - 1; row >= 0; --row) {
      if (random() % oneIn != 0) continue;
      if (random() % 3 != 0 || access.FieldSize(tables, table) == 1) {
        SpoilRow(*access.MutableRepeatedMessage(&tables, table, row), ++unknown, random);
        continue;
      }
      // The other rows keep their order, since some tables are searched by bisection.
      for (int next = row + 1; next < access.FieldSize(tables, table); ++next)
        access.SwapElements(&tables, table, next - 1, next);
      access.RemoveLast(&tables, table);
    }
  }
}

void SpoilColumns(Message& all, const std::vector<std::string>& tables) {
  constexpr uint32_t kUnknown = 99;
  const auto& access = *all.GetReflection();
  for (const std::string& name : tables) {
    const auto* const table = all.GetDescriptor()->FindFieldByName(name);
    if (!table) throw engine::KeyNotFound("There is no table " + name + ".");
    for (int i = 0; i < access.FieldSize(all, table); ++i) {
      Message& row = *access.MutableRepeatedMessage(&all, table, i);
      for (int column = 0; column < row.GetDescriptor()->field_count(); ++column) {
        const auto* const field = row.GetDescriptor()->field(column);
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_UINT32 && !field->is_repeated() && HoldsKind(*field))
          row.GetReflection()->SetUInt32(&row, field, kUnknown);
      }
    }
  }
}

}  // namespace world
