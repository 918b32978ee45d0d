// A set of records, one of each type: those of a player, or those that all players share. Sample files, answer files
// and save files hold them as text, each under the name of its type:
//
//   proto.StoredData { player { nickname: "Mira" } }
//   puser.PresentBoxList { list { id: 1 } }

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace world {

// Serializes a record with its maps in the order of their keys, so that equal records have equal bytes. To compare
// large maps like this is much faster than with a MessageDifferencer, which takes seconds for players who own much.
std::string SortedBytes(const google::protobuf::Message& record);

// Copies share their records until one of them is written to, so a request copies only what it changes. A reference
// from Get() must not be used after the Records were copied.
class Records {
 public:
  using Message = google::protobuf::Message;

  // Returns a record to write to. It is empty at first.
  template <class T>
  T& Get() {
    return static_cast<T&>(Get(*T::descriptor()));
  }
  // Returns a record to read, which copies nothing.
  template <class T>
  const T& Read() const {
    const auto known = records.find(T::descriptor()->full_name());
    return known == records.end() ? T::default_instance() : static_cast<const T&>(*known->second);
  }
  // Returns the record's current state, which later writes don't change. Two snapshots with the same pointer are equal.
  template <class T>
  std::shared_ptr<const T> Snapshot() {
    auto& record = records[T::descriptor()->full_name()];
    if (!record) record = std::make_shared<T>();
    return std::static_pointer_cast<const T>(record);
  }
  // Returns the only record. Throws a FormatError if there are none or several.
  std::unique_ptr<Message> TakeOnly();

  // Sets the fields that the text names, extends lists and replaces map entries. Errors name `source` and the line.
  void Merge(std::string_view text, const std::string& source = "text");
  // Merges a file, or all files below a folder, with the shorthands of master/row_text.h. The path needn't exist.
  void MergeSamples(const std::filesystem::path& path, int64_t unixNow);

  std::string ToText() const;
  bool operator==(const Records& other) const;

 private:
  Message& Get(const google::protobuf::Descriptor& type);

  std::map<std::string, std::shared_ptr<Message>> records;  // by the type's full name
};

}  // namespace world
