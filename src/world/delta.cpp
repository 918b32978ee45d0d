#include "world/delta.h"

#include <map>

#include "proto/stored_data.pb.h"
#include "world/records.h"

namespace world {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

const FieldDescriptor* FieldOf(const Message& record, const std::string& name) {
  return record.GetDescriptor()->FindFieldByName(name);
}

bool IsTable(const FieldDescriptor& field) { return field.message_type()->FindFieldByName("del") != nullptr; }

std::vector<const FieldDescriptor*> StoredFields() {
  std::vector<const FieldDescriptor*> fields;
  const auto& type = *proto::StoredData::descriptor();
  for (int i = 0; i < type.field_count(); ++i)
    if (type.field(i)->message_type()) fields.push_back(type.field(i));
  return fields;
}

// The key of a table's entry, a number or a string.
using EntryKey = std::pair<uint64_t, std::string>;

EntryKey KeyOf(const Message& entry) {
  const auto& access = *entry.GetReflection();
  const auto* const key = entry.GetDescriptor()->map_key();
  if (key->cpp_type() == FieldDescriptor::CPPTYPE_STRING) return {0, access.GetString(entry, key)};
  if (key->cpp_type() == FieldDescriptor::CPPTYPE_UINT32) return {access.GetUInt32(entry, key), ""};
  return {access.GetUInt64(entry, key), ""};
}

std::map<EntryKey, const Message*> EntriesOf(const Message& table) {
  std::map<EntryKey, const Message*> entries;
  const auto& access = *table.GetReflection();
  const auto* const list = FieldOf(table, "list");
  for (int i = 0; i < access.FieldSize(table, list); ++i) {
    const Message& entry = access.GetRepeatedMessage(table, list, i);
    entries[KeyOf(entry)] = &entry;
  }
  return entries;
}

void AddDeletions(const Message& before, const Message& after, Message& delta) {
  const auto& access = *delta.GetReflection();
  const auto* const del = FieldOf(delta, "del");
  const auto* const list = FieldOf(delta, "list");
  const auto kept = EntriesOf(after);
  for (const auto& [key, entry] : EntriesOf(before)) {
    if (kept.contains(key)) continue;
    // Two tables have a `del` of another type than their keys. Their whole list replaces the client's.
    if (del->cpp_type() != list->message_type()->map_key()->cpp_type()) return delta.CopyFrom(after);
    if (del->cpp_type() == FieldDescriptor::CPPTYPE_STRING)
      access.AddString(&delta, del, key.second);
    else if (del->cpp_type() == FieldDescriptor::CPPTYPE_UINT32)
      access.AddUInt32(&delta, del, uint32_t(key.first));
    else
      access.AddUInt64(&delta, del, key.first);
  }
}

void AddChanges(const Message& before, const Message& after, Message& delta) {
  const auto known = EntriesOf(before);
  for (const auto& [key, entry] : EntriesOf(after)) {
    const auto old = known.find(key);
    const std::string bytes = SortedBytes(*entry);
    if (old != known.end() && SortedBytes(*old->second) == bytes) continue;
    // `list` and `add` have different entry types with the same fields.
    delta.GetReflection()->AddMessage(&delta, FieldOf(delta, "add"))->ParseFromString(bytes);
  }
}

void FillPlayerId(Message& record, uint64_t playerId) {
  const auto* const field = FieldOf(record, "player_id");
  if (field && record.GetReflection()->GetUInt64(record, field) == 0)
    record.GetReflection()->SetUInt64(&record, field, playerId);
}

void FillPlayerIdsOfTable(Message& table, uint64_t playerId) {
  const auto* const list = FieldOf(table, "list");
  for (int i = 0; i < table.GetReflection()->FieldSize(table, list); ++i) {
    Message& entry = *table.GetReflection()->MutableRepeatedMessage(&table, list, i);
    FillPlayerId(*entry.GetReflection()->MutableMessage(&entry, entry.GetDescriptor()->map_value()), playerId);
  }
}

}  // namespace

proto::StoredData Delta(const proto::StoredData& before, const proto::StoredData& after) {
  proto::StoredData delta;
  delta.set_generation(after.generation());
  if (&before == &after) return delta;
  const auto& access = *proto::StoredData::GetReflection();
  for (const auto* field : StoredFields()) {
    const Message &old = access.GetMessage(before, field), &current = access.GetMessage(after, field);
    const bool isNew = access.HasField(after, field) && !access.HasField(before, field);
    if (&old == &current || (!isNew && SortedBytes(old) == SortedBytes(current))) continue;
    Message& change = *access.MutableMessage(&delta, field);
    if (IsTable(*field)) {
      AddChanges(old, current, change);
      AddDeletions(old, current, change);
    } else {
      change.CopyFrom(current);
    }
  }
  return delta;
}

proto::StoredData Snapshot(const proto::StoredData& before, const proto::StoredData& after) {
  proto::StoredData all = after;
  const auto& access = *proto::StoredData::GetReflection();
  for (const auto* field : StoredFields()) {
    if (IsTable(*field))
      AddDeletions(access.GetMessage(before, field), access.GetMessage(after, field),
                   *access.MutableMessage(&all, field));
  }
  return all;
}

void FillPlayerIds(proto::StoredData& data, uint64_t playerId) {
  const auto& access = *proto::StoredData::GetReflection();
  for (const auto* field : StoredFields()) {
    if (!access.HasField(data, field)) continue;
    Message& part = *access.MutableMessage(&data, field);
    if (IsTable(*field))
      FillPlayerIdsOfTable(part, playerId);
    else
      FillPlayerId(part, playerId);
  }
}

}  // namespace world
