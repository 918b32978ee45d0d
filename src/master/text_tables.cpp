#include "master/text_tables.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/text_format.h>

#include <algorithm>
#include <set>

#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/text/format.h"
#include "engine/values/date_time.h"
#include "pmaster/all.pb.h"
#include "proto/enum_system.pb.h"

namespace master {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using proto::EnumGroup;

struct Stop : google::protobuf::io::ErrorCollector {
  explicit Stop(const std::string& source) : source(source) {}
  void AddError(int line, int, const std::string& message) override {
    throw engine::FormatError(engine::Format("{0}, line {1}: {2}", source, line + 1, message));
  }
  const std::string& source;
};

// Converts an enumerator's name to words: "HeavyArmor" to "Heavy armor".
std::string WordsOf(const std::string& name) {
  std::string words;
  for (const unsigned char c : name) {
    const bool beginsWord = !words.empty() && std::isupper(c);
    if (beginsWord) words += ' ';
    words += static_cast<char>(beginsWord ? std::tolower(c) : c);
  }
  return words;
}

bool IsEnd(const std::string& date) { return date.ends_with("close_date") || date.ends_with("end_date"); }

// Sets dates that the row lacks.
void FillDates(Message& row, const std::string& begin, const std::string& end) {
  const auto& access = *row.GetReflection();
  for (int i = 0; i < row.GetDescriptor()->field_count(); ++i) {
    const auto* field = row.GetDescriptor()->field(i);
    if (field->name().ends_with("_date") && access.GetString(row, field).empty())
      access.SetString(&row, field, IsEnd(field->name()) ? end : begin);
  }
}

void Complete(const FieldDescriptor& table, Message& tables) {
  // The date of AppDateTime::IsIndefinite, which is in the time zone of the game's clock.
  const std::string noEnd = app::AppDateTime::GetUtcHexText(engine::DateTime(2100, 12, 31));
  const auto& access = *tables.GetReflection();
  const int rows = access.FieldSize(tables, &table);
  for (int row = 0; row < rows; ++row) FillDates(*access.MutableRepeatedMessage(&tables, &table, row), "0", noEnd);
  if (rows == 0) FillDates(*access.AddMessage(&tables, &table), "0", "0");
}

// Adds names for enumerators. Each text group has a range of a thousand ids.
void AddEnumerationTexts(pmaster::All& tables) {
  std::set<uint32_t> written;
  for (const auto& text : tables.text_lang()) written.insert(text.id());
  const auto* groups = EnumGroup::Enum_descriptor();
  for (int i = 0; i < groups->value_count(); ++i) {
    const auto* group = groups->value(i);
    const std::string name = group->number() == EnumGroup::HairTyp ? "HairType" : group->name();
    const auto* type = groups->file()->pool()->FindEnumTypeByName("proto." + name + ".Enum");
    for (int member = 0; type && member < type->value_count(); ++member) {
      const uint32_t id = 1000 * group->number() + type->value(member)->number();
      if (!written.insert(id).second) continue;
      auto& text = *tables.add_text_lang();
      text.set_id(id);
      text.set_text(WordsOf(type->value(member)->name()));
    }
  }
}

}  // namespace

std::vector<std::filesystem::path> TextFiles(const std::filesystem::path& path) {
  if (std::filesystem::is_regular_file(path)) return {path};
  std::vector<std::filesystem::path> files;
  if (!std::filesystem::exists(path)) return files;
  for (const auto& file : std::filesystem::recursive_directory_iterator(path))
    if (file.path().extension() == ".txt") files.push_back(file.path());
  std::ranges::sort(files);
  return files;
}

void MergeText(const std::string& text, const std::string& source, Message& record) {
  Stop stop(source);
  google::protobuf::TextFormat::Parser parser;
  parser.RecordErrorsTo(&stop);
  parser.MergeFromString(text, &record);
}

std::shared_ptr<Message> ReadTextTables(const std::filesystem::path& folder, const std::filesystem::path& additions) {
  constexpr int64_t kThreeDays = 3 * 24 * 3600;
  const int64_t now = engine::DateTime::UtcNow().ToUnixSeconds();
  return ReadTextTables(folder, additions, now, BeginOfGameDay(now) - kThreeDays);
}

std::shared_ptr<Message> ReadTextTables(const std::filesystem::path& folder, const std::filesystem::path& additions,
                                        int64_t unixNow, int64_t firstRound) {
  const auto tables = std::make_shared<pmaster::All>();
  if (!std::filesystem::is_directory(folder)) throw engine::FormatError(folder.string() + " is no folder.");
  RowText shorthands(unixNow, firstRound);
  for (const auto& source : {folder, additions}) {
    for (const auto& file : TextFiles(source))
      MergeText(shorthands.Expand(engine::ReadFile(file).value()), file.string(), *tables);
  }
  for (const auto& [id, quoted] : shorthands.Texts())
    MergeText("text_lang { id: " + std::to_string(id) + " text: " + quoted + " }", quoted, *tables);
  AddEnumerationTexts(*tables);
  for (int i = 0; i < tables->GetDescriptor()->field_count(); ++i)
    Complete(*tables->GetDescriptor()->field(i), *tables);
  return tables;
}

}  // namespace master
