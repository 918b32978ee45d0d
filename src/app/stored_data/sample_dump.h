// Shows what a stored table and its changes hold, for looking into a merge that went wrong.

#pragma once

#include <string>

namespace proto {
class StoredSample;
}

namespace app {

std::string Dump(const proto::StoredSample& self);

}  // namespace app
