#include "world/records.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/text_format.h>

#include <algorithm>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "master/row_text.h"
#include "master/text_tables.h"

namespace world {
namespace {

struct WrittenRecord {
  std::string type;
  std::string fields;  // with as many line breaks before them as in the source, for the lines in errors
};

std::vector<WrittenRecord> SplitRecords(std::string_view text, const std::string& source) {
  std::vector<WrittenRecord> records;
  WrittenRecord next;
  size_t line = 0;
  int depth = 0;
  for (const auto token : master::SplitTextFormat(text)) {
    if (token == "\n") ++line;
    if (token == "}") --depth;
    if (depth > 0)
      next.fields += token;
    else if (token == "{")
      next.fields.assign(line, '\n');
    else if (token == "}")
      records.push_back(std::exchange(next, {}));
    else if (token.front() != '#' && !std::isspace(static_cast<unsigned char>(token.front())))
      next.type += token;
    if (token == "{") ++depth;
  }
  if (depth != 0 || !next.type.empty())
    throw engine::FormatError(source + " must hold whole records, such as proto.PlayerList { … }");
  return records;
}

}  // namespace

std::string SortedBytes(const google::protobuf::Message& record) {
  std::string bytes;
  google::protobuf::io::StringOutputStream target(&bytes);
  google::protobuf::io::CodedOutputStream stream(&target);
  stream.SetSerializationDeterministic(true);
  record.SerializeToCodedStream(&stream);
  stream.Trim();
  return bytes;
}

Records::Message& Records::Get(const google::protobuf::Descriptor& type) {
  auto& record = records[type.full_name()];
  if (record && record.use_count() == 1) return *record;
  const auto shared = std::exchange(
      record,
      std::shared_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(&type)->New()));
  if (shared) record->CopyFrom(*shared);
  return *record;
}

std::unique_ptr<Records::Message> Records::TakeOnly() {
  if (records.size() != 1) throw engine::FormatError("Expected exactly one record, but found: " + ToText());
  std::unique_ptr<Message> only(records.begin()->second->New());
  only->CopyFrom(*records.begin()->second);
  return only;
}

void Records::Merge(std::string_view text, const std::string& source) {
  for (const auto& written : SplitRecords(text, source)) {
    const auto* const type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(written.type);
    if (!type) throw engine::FormatError(source + ": there is no record called '" + written.type + "'");
    Message& record = Get(*type);
    master::MergeText(written.fields, source, record);
    // The text parser appends map entries instead of replacing them; encoding and decoding the record keeps the last
    // one of each key. Decoding stops at a string that isn't UTF-8, and the next save would lose all that follows.
    if (!record.ParseFromString(record.SerializeAsString()))
      throw engine::FormatError(source + ": " + written.type + " can't be read whole; one of its texts is no UTF-8");
  }
}

void Records::MergeSamples(const std::filesystem::path& path, int64_t unixNow) {
  master::RowText shorthands(unixNow);
  for (const auto& file : master::TextFiles(path))
    Merge(shorthands.Expand(engine::ReadFile(file).value()), file.string());
}

std::string Records::ToText() const {
  google::protobuf::TextFormat::Printer printer;
  printer.SetInitialIndentLevel(1);
  std::string text;
  for (const auto& [name, record] : records) {
    std::string fields;
    printer.PrintToString(*record, &fields);
    text += name + " {\n" + fields + "}\n";
  }
  return text;
}

bool Records::operator==(const Records& other) const {
  return std::ranges::equal(records, other.records, [](const auto& a, const auto& b) {
    return a.first == b.first && (a.second == b.second || SortedBytes(*a.second) == SortedBytes(*b.second));
  });
}

}  // namespace world
