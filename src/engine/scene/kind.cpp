/*
 * Turns run-time type information into readable class names and folder-like paths.
 */
#include "engine/scene/kind.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

namespace {

std::string ReadableName(const std::type_info& type) {
  int status = 0;
  // The demangler allocates its result with malloc, hence std::free. If it fails, the raw name is
  // used.
  const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                        std::free);
  return status == 0 ? readable.get() : type.name();
}

}  // namespace

std::string ClassName(const std::type_info& type) {
  const std::string name = ReadableName(type);
  // Colons within template arguments don't count: "a::List<b::Item>" becomes "List<b::Item>".
  const size_t colon = name.substr(0, name.find('<')).rfind(':');
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

std::string Kind::Name() const { return ClassName(type()); }

std::string Kind::Path() const {
  std::string path = ReadableName(type());
  // "a::b::C" becomes "a/b/C".
  for (size_t colons = path.find("::"); colons != std::string::npos; colons = path.find("::", colons))
    path.replace(colons, 2, "/");
  return path;
}

}  // namespace engine
