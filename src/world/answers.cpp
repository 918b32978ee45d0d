#include "world/answers.h"

#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/text_format.h>

#include <fstream>

#include "engine/errors.h"

namespace world {
namespace {

using google::protobuf::Message;

struct FirstProblem : google::protobuf::io::ErrorCollector {
  std::string text;
  void AddError(int line, google::protobuf::io::ColumnNumber, const std::string& message) override {
    if (text.empty()) text = "line " + std::to_string(line + 1) + ": " + message;
  }
};

std::unique_ptr<Message> NewRecord(const std::string& type) {
  const auto* const known = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(type);
  if (!known) throw engine::FormatError("There is no record called '" + type + "'");
  return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(known)->New());
}

}  // namespace

std::unique_ptr<Message> ReadAnswer(const std::filesystem::path& folder, const std::string& path) {
  const auto file = folder / (path.substr(path.find_first_not_of('/')) + ".txt");
  std::ifstream lines(file);
  if (!lines) return nullptr;

  // Comments stay as empty lines, so that problems are found where they are said to be.
  std::string text;
  for (std::string line; std::getline(lines, line);) text += (line.starts_with('#') ? "" : line) + "\n";
  const size_t name = text.find_first_not_of(" \n"), open = text.find('{'), close = text.rfind('}');
  if (open == std::string::npos || close < open) {
    throw engine::FormatError(file.string() + " must hold one record: proto.PlayerList { … }");
  }

  auto record = NewRecord(text.substr(name, text.find_last_not_of(" \n", open - 1) + 1 - name));
  std::fill_n(text.begin() + static_cast<std::ptrdiff_t>(name), open + 1 - name, ' ');
  FirstProblem problem;
  google::protobuf::TextFormat::Parser parser;
  parser.RecordErrorsTo(&problem);
  if (!parser.ParseFromString(text.substr(0, close), record.get())) {
    throw engine::FormatError(file.string() + ", " + problem.text);
  }
  return record;
}

}  // namespace world
