#include "engine/checked.h"

#include <boost/core/demangle.hpp>
#include <string>

#include "engine/errors.h"

namespace engine::detail {
namespace {

std::string TargetName(const std::type_info& pointer) {
  std::string name = boost::core::demangle(pointer.name());
  if (name.ends_with('*')) name.pop_back();
  return name;
}

}  // namespace

void ThrowEmptyPointer(const std::type_info& pointer) {
  throw NullReference("A " + TargetName(pointer) + " is needed but missing; test the pointer where that may be.");
}

void ThrowBadIndex(const std::type_info& pointer, long long index, size_t size) {
  throw ArgumentOutOfRange(
      "A list of " + std::to_string(size) + " " + TargetName(pointer) + " has no index " + std::to_string(index) + ".",
      "index");
}

}  // namespace engine::detail
