#include "net/errors/proto_error.h"

#include "engine/text/localization.h"
#include "pcommon/common.pb.h"

namespace net {
namespace {

using app::LocalizedFormatString;
using app::Term;
using engine::Format;

LocalizedFormatString BodyDefault() { return Term("ServerError/BodyDefault"); }

}  // namespace

LocalizedFormatString ProtoError::GetDialogTitle(int64_t code) {
  const auto term = Format("ServerError/Title{0}", code);
  return engine::HasTerm(term) ? Term(term) : Term("ServerError/TitleDefault");
}

LocalizedFormatString ProtoError::GetDialogBody(const std::string& message) {
  return message.empty() ? BodyDefault() : Term("ServerError/BodyFormat", message);
}

LocalizedFormatString ProtoError::GetDialogBodyWithErrorCode(const std::string& message, int64_t code) {
  return Term("ServerError/BodyFormatWithErrorCode", message.empty() ? BodyDefault().ToString() : message, code);
}

LocalizedFormatString ProtoError::Concat(const std::string& title, const std::string& body) {
  return Term("{0}", title + "\n\n" + body);
}

std::string ErrorFormatter::Format(const pcommon::Error& error) const {
  const auto term = engine::Format(pattern, error.code());
  return engine::HasTerm(term) ? Term(term).ToString() : BodyDefault().ToString();
}

ErrorFormatter ErrorFormatter::Api() { return {"ServerError/Body{0}"}; }
ErrorFormatter ErrorFormatter::Multiplay() { return {"Multiplay/ErrorDialogBody{0}"}; }

}  // namespace net
