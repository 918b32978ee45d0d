// Shared, immutable records: each is decoded once and never changed.

#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

namespace schema {

// Decodes a record; throws FormatError if the bytes are no such record.
std::shared_ptr<const google::protobuf::Message> Decode(const google::protobuf::Descriptor& type,
                                                        std::string_view bytes);
template <class T>
std::shared_ptr<const T> Decode(std::string_view bytes) {
  return std::static_pointer_cast<const T>(Decode(*T::descriptor(), bytes));
}

std::string Encode(const google::protobuf::Message& record);

// For code that only passes records on: the forward declaration `class Nocontent;` is enough.

// Finds a record type by its C++ name.
const google::protobuf::Descriptor& FindType(std::string_view signature);
template <class T>
const google::protobuf::Descriptor& TypeOf() {
  return FindType(__PRETTY_FUNCTION__);
}
// Casts a record whose type is known to be T.
template <class T>
std::shared_ptr<const T> As(const std::shared_ptr<const google::protobuf::Message>& record) {
  return {record, static_cast<const T*>(dynamic_cast<const void*>(record.get()))};
}

// Shares a part of a record without a copy: `Share(reply, reply->guild())`. The whole record lives as long as the part
// is held. Null if the record lacks that part.
template <class T>
std::shared_ptr<const T> Share(const std::shared_ptr<const google::protobuf::Message>& whole, const T& part) {
  if (&part == &T::default_instance()) return nullptr;
  return {whole, &part};
}

}  // namespace schema
