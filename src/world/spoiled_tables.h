// Damages master data for tests: as a client gets it that is older than its server, or after a mistake in the data.

#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <string>
#include <vector>

namespace world {

// Spoils one row in `oneIn` of a pmaster::All: the row is missing, refers to another that is missing, is of an unknown
// kind, or lacks a part. Every table keeps at least one row, and keys stay unique.
void SpoilTables(google::protobuf::Message& tables, uint64_t seed, uint32_t oneIn = 20);

// Gives every row of the tables an unknown kind in each column that holds one: sizes, patterns and types.
void SpoilColumns(google::protobuf::Message& all, const std::vector<std::string>& tables);

}  // namespace world
