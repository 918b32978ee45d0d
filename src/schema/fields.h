// Finds what a record holds by its type: field names and numbers differ from record to record.

#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <vector>

namespace schema {

// The first part of that type, null when there is none: the stored data of a reply, its error.
const google::protobuf::Message* FindPart(const google::protobuf::Message& whole,
                                          const google::protobuf::Descriptor& type);
template <class T>
std::shared_ptr<const T> FindPart(const std::shared_ptr<const google::protobuf::Message>& whole) {
  const auto* part = static_cast<const T*>(FindPart(*whole, *T::descriptor()));
  return part ? std::shared_ptr<const T>(whole, part) : nullptr;
}

// The rows of the list of that type, as long as `whole` lives: one of the master data's tables.
std::vector<const google::protobuf::Message*> Rows(const google::protobuf::Message& whole,
                                                   const google::protobuf::Descriptor& type);

}  // namespace schema
