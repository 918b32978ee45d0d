// Reads master data from text files, for tests and the local world. Files contain rows such as `item { id: 13001 }`,
// with the shorthands of row_text.h. Any file may add rows to any table.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "master/row_text.h"

namespace master {

// Returns a pmaster::All. Rows without dates are always open. Empty tables get a row that is never open, as the client
// requires one. Enumerators without a text are named after their identifier. Relative dates refer to `unixNow`; see
// row_text.h for rounds.
std::shared_ptr<google::protobuf::Message> ReadTextTables(const std::filesystem::path& folder,
                                                          const std::filesystem::path& additions, int64_t unixNow,
                                                          int64_t firstRound = FirstRound());
// For tests: the date is always the fourth day of every round, so that the same events are open.
std::shared_ptr<google::protobuf::Message> ReadTextTables(const std::filesystem::path& folder,
                                                          const std::filesystem::path& additions = {});

// Returns the file itself, or all .txt files below a folder, sorted by path. Empty if the path doesn't exist.
std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& path);
// Parses Protocol Buffers text format into a record. FormatError names the source and the line.
void MergeText(const std::string& text, const std::string& source, google::protobuf::Message& record);

}  // namespace master
