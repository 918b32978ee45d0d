// Sets a variable of the environment, and restores it at the end.

#pragma once

#include <cstdlib>
#include <optional>
#include <string>

namespace support {

class EnvironmentVariable {
 public:
  EnvironmentVariable(const char* name, const std::string& value) : name(name) {
    if (const auto* const old = std::getenv(name)) before = old;
    setenv(name, value.c_str(), 1);
  }
  ~EnvironmentVariable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }
  EnvironmentVariable(const EnvironmentVariable&) = delete;
  EnvironmentVariable& operator=(const EnvironmentVariable&) = delete;

 private:
  const char* const name;
  std::optional<std::string> before;
};

}  // namespace support
