#include "world/server/answers.h"

#include "world/records.h"

namespace world {

std::unique_ptr<google::protobuf::Message> ReadAnswer(const std::filesystem::path& folder, const std::string& path,
                                                      int64_t unixNow) {
  // A path without dots can't lead out of the folder.
  if (!path.starts_with('/') || path.find('.') != std::string::npos) return nullptr;
  const std::filesystem::path file = folder.string() + path + ".txt";
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(file, ignored)) return nullptr;
  Records records;
  records.MergeSamples(file, unixNow);
  return records.TakeOnly();
}

}  // namespace world
