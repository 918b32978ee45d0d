#include "world/form.h"

#include <algorithm>
#include <charconv>

#include "engine/net/url.h"
#include "engine/text/characters.h"

namespace world {
namespace {

template <class Number>
Number ParseField(std::string_view name, const std::string& text) {
  Number value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  Require(error == std::errc() && end == text.data() + text.size(), "'" + std::string(name) + "' is no valid number");
  return value;
}

template <class Number>
std::vector<Number> ParseFields(std::string_view name, const std::vector<std::string>& texts) {
  std::vector<Number> values;
  for (const auto& text : texts) values.push_back(ParseField<Number>(name, text));
  return values;
}

std::string DecodeField(std::string_view encoded) {
  std::string text(encoded);
  std::ranges::replace(text, '+', ' ');
  return engine::UnescapeUrl(text);
}

}  // namespace

Form::Form(std::string_view query, std::string body) : body(std::move(body)) {
  AddFields(query);
  AddFields(this->body);
}

void Form::AddFields(std::string_view encoded) {
  while (!encoded.empty()) {
    const auto field = encoded.substr(0, encoded.find('&'));
    encoded.remove_prefix(std::min(field.size() + 1, encoded.size()));
    const size_t equals = field.find('=');
    if (equals != std::string_view::npos)
      fields.emplace_back(DecodeField(field.substr(0, equals)), DecodeField(field.substr(equals + 1)));
  }
}

std::vector<std::string> Form::Texts(std::string_view name) const {
  constexpr size_t kMost = 1000;
  std::vector<std::string> values;
  for (const auto& field : fields)
    if (field.first == name) values.push_back(field.second);
  Require(values.size() <= kMost, "'" + std::string(name) + "' is there too often");
  return values;
}

std::string Form::Text(std::string_view name, size_t longest) const {
  const auto values = Texts(name);
  Require(!values.empty(), "'" + std::string(name) + "' is missing");
  // Protobuf can't decode a record whose string isn't UTF-8.
  Require(google::protobuf::internal::IsStructurallyValidUTF8(values.front()),
          "'" + std::string(name) + "' is no UTF-8");
  Require(engine::CountCharacters(values.front()) <= longest, "'" + std::string(name) + "' is too long");
  return values.front();
}

uint32_t Form::Number(std::string_view name) const { return ParseField<uint32_t>(name, Text(name)); }
uint64_t Form::Id(std::string_view name) const { return ParseField<uint64_t>(name, Text(name)); }
std::vector<uint32_t> Form::Numbers(std::string_view name) const { return ParseFields<uint32_t>(name, Texts(name)); }
std::vector<uint64_t> Form::Ids(std::string_view name) const { return ParseFields<uint64_t>(name, Texts(name)); }

bool Form::Flag(std::string_view name) const {
  const auto text = Text(name);
  if (text == "True" || text == "False") return text == "True";
  return Number(name) != 0;
}

}  // namespace world
