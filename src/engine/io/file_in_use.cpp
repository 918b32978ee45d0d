#include "engine/io/file_in_use.h"

#include <unistd.h>

#include <atomic>
#include <chrono>
#include <fstream>
#include <utility>
#include <vector>

#include "engine/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* kFolder = "reading";
constexpr const char* kEnded = "ended.list";  // a line for each time that a file has ended the client

fs::path& CurrentFile() {
  thread_local fs::path file;
  return file;
}

// Distinguishes this run's marks from those of earlier ones. The process number alone may repeat.
std::string Run() {
  static const auto start = std::chrono::system_clock::now().time_since_epoch().count();
  return "." + std::to_string(start) + "-" + std::to_string(getpid());
}

// Forgets old ends: a newer client may read the file, and a power cut wasn't its fault.
void ForgetOldEnds(const fs::path& list) {
  constexpr std::chrono::days kRemembered{7};
  std::error_code problem;
  const auto last = fs::last_write_time(list, problem);
  if (!problem && fs::file_time_type::clock::now() - last > kRemembered) fs::remove(list, problem);
}

std::vector<std::string> ReadLines(const fs::path& file) {
  std::vector<std::string> lines;
  std::ifstream source(file);
  for (std::string line; std::getline(source, line);) lines.push_back(line);
  return lines;
}

// Returns the names of the marked files, and removes their marks.
std::set<std::string> TakeMarks(const fs::path& marks) {
  std::set<std::string> names;
  std::vector<fs::path> left;
  std::error_code problem;
  for (const auto& mark : fs::directory_iterator(marks, problem)) {
    const fs::path run = mark.path().stem().extension();
    if (run != Run()) left.push_back(mark.path());
  }
  for (const fs::path& mark : left) {
    names.insert(mark.stem().stem().string());
    fs::remove(mark, problem);
  }
  return names;
}

}  // namespace

FileInUse::FileInUse(const fs::path& file) : outer(std::exchange(CurrentFile(), file)) {
  if (file.empty() || file == outer) return;
  static std::atomic<int> count = 0;  // several threads may read the same file
  mark = file.parent_path() / kFolder / (file.filename().string() + Run() + "." + std::to_string(++count));
  if (!std::ofstream(mark)) mark.clear();
}

FileInUse::~FileInUse() {
  CurrentFile() = std::move(outer);
  std::error_code gone;
  if (!mark.empty()) fs::remove(mark, gone);
}

const fs::path& FileInUse::Current() { return CurrentFile(); }

std::set<std::string> DeleteFilesLeftInUse(const fs::path& folder) {
  std::error_code problem;
  fs::create_directories(folder / kFolder, problem);
  ForgetOldEnds(folder / kEnded);
  for (const std::string& name : TakeMarks(folder / kFolder)) {
    LogWarning("The client ended while it read " + name + ", which is deleted.");
    std::ofstream(folder / kEnded, std::ios::app) << name << '\n';
    fs::remove(folder / name, problem);
  }
  std::set<std::string> once, again;
  for (const std::string& name : ReadLines(folder / kEnded))
    if (!once.insert(name).second) again.insert(name);
  return again;
}

void ForgetEnds(const fs::path& file) {
  const fs::path list = file.parent_path() / kEnded;
  const auto names = ReadLines(list);
  std::ofstream others(list);
  for (const std::string& name : names)
    if (name != file.filename()) others << name << '\n';
}

}  // namespace engine
