// Master data that people write, for tests and the local world: text files with rows such as `item { id: 13001 }` and
// the shorthands of row_text.h. Any file may add rows to any table.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "master/row_text.h"

namespace master {

// A pmaster::All. Rows without dates are always open. The client wants rows in every table, so an empty one gets a row
// that is never open. Members of enumerations without a text are worded from their names.
// Dates are those of `unixNow`; see row_text.h for the rounds.
std::shared_ptr<google::protobuf::Message> ReadTextTables(const std::filesystem::path& folder,
                                                          const std::filesystem::path& additions, int64_t unixNow,
                                                          int64_t firstRound = kFirstRound);
// For tests: every round is in its fourth day, so that the same events are open whenever they run.
std::shared_ptr<google::protobuf::Message> ReadTextTables(const std::filesystem::path& folder,
                                                          const std::filesystem::path& additions = {});

// The file itself, or the .txt files at any depth of a folder in the order of their paths. None if it doesn't exist.
std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& path);
// Parses Protocol Buffers text format into a record. A FormatError names the source and the line.
void MergeText(const std::string& text, const std::string& source, google::protobuf::Message& record);

}  // namespace master
