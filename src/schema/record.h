// Records as the client holds them: read once, never changed, shared by whoever needs them.

#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

namespace schema {

// Reads a record of the schema; bytes that are none fail with a FormatError.
std::shared_ptr<const google::protobuf::Message> Decode(const google::protobuf::Descriptor& type,
                                                        std::string_view bytes);
template <class T>
std::shared_ptr<const T> Decode(std::string_view bytes) {
  return std::static_pointer_cast<const T>(Decode(*T::descriptor(), bytes));
}

std::string Encode(const google::protobuf::Message& record);

// ---- for code that hands records on without looking into them: a declaration `class Nocontent;` is enough

// By the name it has in C++.
const google::protobuf::Descriptor& FindType(std::string_view signature);
template <class T>
const google::protobuf::Descriptor& TypeOf() {
  return FindType(__PRETTY_FUNCTION__);
}
// The record itself, known to be a T.
template <class T>
std::shared_ptr<const T> As(const std::shared_ptr<const google::protobuf::Message>& record) {
  return {record, static_cast<const T*>(dynamic_cast<const void*>(record.get()))};
}

// A part of a record, to keep beyond the record's own use: `Share(reply, reply->guild())`. It isn't copied: as long as
// it is held, the whole stays. Null when the record lacks that part.
template <class T>
std::shared_ptr<const T> Share(const std::shared_ptr<const google::protobuf::Message>& whole, const T& part) {
  if (&part == &T::default_instance()) return nullptr;
  return {whole, &part};
}

}  // namespace schema
