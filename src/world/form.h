// Reads a request's parameters: the fields of its query and its form, or a record as its body. A field that is missing
// or invalid refuses the request.

#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "schema/enumeration.h"
#include "world/refusal.h"

namespace world {

class Form {
 public:
  Form(std::string_view query, std::string body);

  bool Has(std::string_view name) const { return !Texts(name).empty(); }
  // Refuses a text that is longer than the client's input field allows.
  std::string Text(std::string_view name, size_t longest = 100) const;
  uint32_t Number(std::string_view name) const;
  uint64_t Id(std::string_view name) const;
  template <class Enum>
  Enum Member(std::string_view name) const {  // refuses a number that the enumeration lacks
    const auto member = schema::Member<Enum>(Number(name));
    Require(member.has_value(), "unknown " + std::string(name));
    return *member;
  }
  bool Flag(std::string_view name) const;  // 1 or "True", 0 or "False"

  // These return the values of a repeated field, or nothing. More than 1,000 refuse the request.
  std::vector<std::string> Texts(std::string_view name) const;
  std::vector<uint32_t> Numbers(std::string_view name) const;
  std::vector<uint64_t> Ids(std::string_view name) const;

  template <class T>
  T Body() const {
    T record;
    Require(record.ParseFromString(body), "the body is no " + record.GetTypeName());
    record.DiscardUnknownFields();  // text saves can't hold them
    return record;
  }

 private:
  void AddFields(std::string_view encoded);

  std::string body;
  std::vector<std::pair<std::string, std::string>> fields;
};

}  // namespace world
