#include "engine/scene/kind.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string ClassName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                        std::free);
  const std::string name = status == 0 ? readable.get() : type.name();
  const size_t colon = name.substr(0, name.find('<')).rfind(':');
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

std::string Kind::Name() const { return ClassName(type()); }

}  // namespace engine
