#include "net/auth/authentication.h"

#include "app/build_information/build_information.h"
#include "app/bytes/encryption.h"
#include "engine/text/base64.h"

namespace net {

std::string Authentication::CreateAPISignature(std::string_view path) {
  const auto& shared = app::BuildInformation::Instance().gvgSignature;
  return engine::EncodeBase64(app::Encrypt(path, shared.iv, shared.key, app::Padding::Pkcs7));
}

}  // namespace net
