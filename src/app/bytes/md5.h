// MD5, which names downloadable files: 32 lower-case hexadecimal digits. It detects damage, not forgery.

#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace app {

// Hashes content that arrives in pieces.
class Md5 {
 public:
  Md5();
  Md5& Add(std::string_view piece);
  std::string Digest();  // call it once

 private:
  std::shared_ptr<void> context;
};

}  // namespace app
