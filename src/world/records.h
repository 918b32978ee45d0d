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

class Records {
 public:
  using Message = google::protobuf::Message;

  Records() = default;
  Records(const Records& other);
  Records(Records&&) = default;
  Records& operator=(Records other);

  // Empty until somebody writes to it.
  template <class T>
  T& Get() {
    return static_cast<T&>(Get(*T::descriptor()));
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

  std::map<std::string, std::unique_ptr<Message>> records;  // by the full name of the type
};

}  // namespace world
