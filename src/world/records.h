// A set of records, one of each type: all that the world knows of a player, or what all players share. Sample files,
// answer files and save files hold them as text, each under the name of its type:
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

// The same for equal records: maps are in the order of their keys. A MessageDifferencer looks for each entry of a map
// among all others, which takes seconds for players who own much.
std::string SortedBytes(const google::protobuf::Message& record);

// Copies share their records until one of them is written to, so a request copies only what it changes. What Get
// returns is good until the records are copied.
class Records {
 public:
  using Message = google::protobuf::Message;

  // Empty until somebody writes to it.
  template <class T>
  T& Get() {
    return static_cast<T&>(Get(*T::descriptor()));
  }
  // To read only, which copies nothing.
  template <class T>
  const T& Read() const {
    const auto known = records.find(T::descriptor()->full_name());
    return known == records.end() ? T::default_instance() : static_cast<const T&>(*known->second);
  }
  // The record as it is now, whatever is written later. The same pointer means that nothing has been written.
  template <class T>
  std::shared_ptr<const T> Snapshot() {
    auto& record = records[T::descriptor()->full_name()];
    if (!record) record = std::make_shared<T>();
    return std::static_pointer_cast<const T>(record);
  }
  // The only record; anything else is a FormatError.
  std::unique_ptr<Message> TakeOnly();

  // Sets the fields that the text names, extends lists and replaces map entries. A FormatError names source and line.
  void Merge(std::string_view text, const std::string& source = "text");
  // The same with the shorthands of master/row_text.h, for one file or all below a folder. Neither needs to exist.
  void MergeSamples(const std::filesystem::path& path, int64_t unixNow);

  std::string ToText() const;
  bool operator==(const Records& other) const;

 private:
  Message& Get(const google::protobuf::Descriptor& type);

  std::map<std::string, std::shared_ptr<Message>> records;  // by the full name of the type
};

}  // namespace world
