#include "support/record.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>

#include <stdexcept>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

struct FirstError : google::protobuf::io::ErrorCollector {
  void AddError(int, int column, const std::string& message) override {
    if (text.empty()) text = message + " (column " + std::to_string(column + 1) + ")";
  }
  std::string text;
};

void FillField(Message& record, const FieldDescriptor* field, int depth) {
  const Reflection& access = *record.GetReflection();
  const int number = field->number();
  const std::string text = field->name() + " " + std::to_string(number);
  // Sets a single field, or adds to a list.
  const auto put = [&](auto set, auto add, const auto& value) {
    field->is_repeated() ? (access.*add)(&record, field, value) : (access.*set)(&record, field, value);
  };
  switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return put(&Reflection::SetInt32, &Reflection::AddInt32, -number);
    case FieldDescriptor::CPPTYPE_INT64:
      return put(&Reflection::SetInt64, &Reflection::AddInt64, -number);
    case FieldDescriptor::CPPTYPE_UINT32:
      return put(&Reflection::SetUInt32, &Reflection::AddUInt32, number);
    case FieldDescriptor::CPPTYPE_UINT64:
      return put(&Reflection::SetUInt64, &Reflection::AddUInt64, number);
    case FieldDescriptor::CPPTYPE_DOUBLE:
      return put(&Reflection::SetDouble, &Reflection::AddDouble, number + 0.5);
    case FieldDescriptor::CPPTYPE_FLOAT:
      return put(&Reflection::SetFloat, &Reflection::AddFloat, number + 0.5f);
    case FieldDescriptor::CPPTYPE_BOOL:
      return put(&Reflection::SetBool, &Reflection::AddBool, true);
    case FieldDescriptor::CPPTYPE_STRING:
      return put(&Reflection::SetString, &Reflection::AddString, text);
    case FieldDescriptor::CPPTYPE_ENUM:
      return put(&Reflection::SetEnumValue, &Reflection::AddEnumValue, field->enum_type()->value_count() - 1);
    case FieldDescriptor::CPPTYPE_MESSAGE:
      if (depth == 0) return;
      return FillRecord(
          field->is_repeated() ? *access.AddMessage(&record, field) : *access.MutableMessage(&record, field),
          depth - 1);
  }
}

}  // namespace

void FillRecord(Message& record, int depth) {
  const auto& type = *record.GetDescriptor();
  for (int i = 0; i < type.field_count(); ++i) FillField(record, type.field(i), depth);
}

void ReadRecord(const std::string& text, google::protobuf::Message& into) {
  FirstError error;
  google::protobuf::TextFormat::Parser parser;
  parser.RecordErrorsTo(&error);
  if (!parser.ParseFromString(text, &into))
    throw std::invalid_argument("No " + into.GetTypeName() + ": " + error.text + " in \"" + text + "\"");
}
