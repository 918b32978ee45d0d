// Finds parts of a record by their type, as field names and numbers differ between records.

#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <vector>

namespace schema {

// Returns the first field of that type, such as a reply's stored data or its error; null if there is none.
const google::protobuf::Message* FindPart(const google::protobuf::Message& whole,
                                          const google::protobuf::Descriptor& type);
template <class T>
std::shared_ptr<const T> FindPart(const std::shared_ptr<const google::protobuf::Message>& whole) {
  const auto* part = static_cast<const T*>(FindPart(*whole, *T::descriptor()));
  return part ? std::shared_ptr<const T>(whole, part) : nullptr;
}

// Returns the elements of the list with that record type, such as a table of the master data. They live as long as
// `whole`.
std::vector<const google::protobuf::Message*> Rows(const google::protobuf::Message& whole,
                                                   const google::protobuf::Descriptor& type);

}  // namespace schema
