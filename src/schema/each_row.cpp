#include "schema/each_row.h"

#include <google/protobuf/text_format.h>

#include <mutex>
#include <set>
#include <string>

#include "engine/log.h"

namespace schema {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// Names a record for the log: "pmaster.Mission (id: 12)". A record without an "id" shows the fields that identify it.
std::string NameOf(const Message& row) {
  const auto& type = *row.GetDescriptor();
  const FieldDescriptor* key = type.FindFieldByName("id");
  if (!key && type.field_count() > 0) key = type.field(0);
  if (!key || key->is_repeated() || key->message_type()) return type.full_name();
  std::string value;
  google::protobuf::TextFormat::PrintFieldValueToString(row, key, -1, &value);
  return type.full_name() + " (" + key->name() + ": " + value + ")";
}

}  // namespace

void LogLeftOut(const Message* row) {
  static std::mutex mutex;
  static std::set<std::string> logged;
  const std::string text = (row ? NameOf(*row) : "An entry of a list") +
                           " can't be used and is left out: " + engine::Describe(std::current_exception());
  const std::lock_guard lock(mutex);
  if (logged.insert(text).second) engine::LogError(text);
}

}  // namespace schema
