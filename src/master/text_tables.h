// Tables that people write and read, for tests and for the small world that a newcomer's client lives in: a folder of
// texts with rows such as `item { id: 13001 type: 13 text_name: 500 }`, a file for each table.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>

namespace master {

// A pmaster::All. Rows without dates are always open. The client wants rows in every table: one that no file has gets a
// row that never is. Members of enumerations without a text are called as in the code.
std::shared_ptr<google::protobuf::Message> ReadTextTables(const std::filesystem::path& folder);

}  // namespace master
