// Prints a stored table and its changes, to debug a merge.

#pragma once

#include <string>

namespace proto {
class StoredSample;
}

namespace app {

std::string Dump(const proto::StoredSample& self);

}  // namespace app
