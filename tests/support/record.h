// Records for fixtures: `Record<puser::Item>("item_id: 5 quantity: 3")`.

#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

void ReadRecord(const std::string& text, google::protobuf::Message& into);

template <class T>
T Record(const std::string& text) {
  T record;
  ReadRecord(text, record);
  return record;
}

// Gives every field a value, and lists and maps one element. Nested records are filled down to `depth` levels.
void FillRecord(google::protobuf::Message& record, int depth = 3);
