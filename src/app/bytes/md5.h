// The digest by which downloadable files are called: 32 lower-case hexadecimal digits. It shows damage, not forgery.

#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace app {

// For content that comes in pieces.
class Md5 {
 public:
  Md5();
  Md5& Add(std::string_view piece);
  std::string Digest();  // once

 private:
  std::shared_ptr<void> context;
};

}  // namespace app
