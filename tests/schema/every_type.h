/*
 * Lists the descriptors of the schema's messages through protobuf's generated pool, for tests that
 * check them all.
 */
#pragma once

#include <google/protobuf/descriptor.h>

#include <vector>

#include "schema_files.h"

namespace schema {

// All records of the schema and the entries of their maps.
inline std::vector<const google::protobuf::Descriptor*> EveryRecord() {
  std::vector<const google::protobuf::Descriptor*> types;
  for (const char* name : SchemaFiles()) {
    const auto* file = google::protobuf::DescriptorPool::generated_pool()->FindFileByName(name);
    for (int i = 0; i < file->message_type_count(); ++i) {
      const auto* record = file->message_type(i);
      types.push_back(record);
      // Protobuf turns a map field into a nested entry type, which is how the maps get in.
      for (int j = 0; j < record->nested_type_count(); ++j) types.push_back(record->nested_type(j));
    }
  }
  return types;
}

}  // namespace schema
