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

// Gives every field a value, lists and maps one element; parts of parts are filled `depth` levels down.
void FillRecord(google::protobuf::Message& record, int depth = 3);
