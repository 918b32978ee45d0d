// What a Linux machine offers by itself.

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_error.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "engine/device/device.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/device/web_view.h"
#include "engine/drawing/painter.h"
#include "engine/io/folders.h"
#include "engine/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string FirstLine(const fs::path& file) {
  std::string line;
  std::getline(std::ifstream(file), line);
  return line;
}

class LinuxDevice : public Device {
 public:
  std::string SystemDescription() const override {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + ' ' + system.release + ' ' + system.machine;
  }
  std::string Model() const override {
    const auto model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    return model.empty() ? "Linux PC" : model;
  }
  std::string Name() const override {
    utsname system{};
    uname(&system);
    return system.nodename;
  }
  // Both values are stored, as the graphics' tier is asked for in every frame.
  int MemoryMegabytes() const override { return memoryMegabytes; }
  int ProcessorCount() const override { return processorCount; }

  bool HasGpu() const override { return !Painter::Current().IsSoftware(); }

  // The country of "de_AT.UTF-8" is AT.
  std::string CountryCode() const override {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
      const char* value = std::getenv(name);
      if (!value || !*value) continue;
      const std::string_view locale = value;
      const auto line = locale.find('_');
      return line == std::string_view::npos ? "" : std::string(locale.substr(line + 1, 2));
    }
    return "";
  }

  float BatteryLevel() const override {
    std::error_code none;
    for (const auto& supply : fs::directory_iterator("/sys/class/power_supply", none)) {
      if (FirstLine(supply.path() / "scope") == "Device") continue;  // a mouse has a battery too
      const auto percent = FirstLine(supply.path() / "capacity");
      if (!percent.empty()) return static_cast<float>(std::atoi(percent.c_str())) / 100;
    }
    return -1;
  }

  // The loopback interface counts as a network: a world on this very machine is reached by it.
  engine::Reachability Reachability() const override {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return engine::Reachability::None;
    bool isAny = false, isLocal = false, isCarrier = false;
    for (const auto* next = first; next; next = next->ifa_next) {
      if (!next->ifa_addr || !(next->ifa_flags & IFF_RUNNING)) continue;
      isAny = true;
      if (next->ifa_flags & IFF_LOOPBACK) continue;
      (std::string_view(next->ifa_name).starts_with("ww") ? isCarrier : isLocal) = true;
    }
    freeifaddrs(first);
    if (!isAny) return engine::Reachability::None;
    return isCarrier && !isLocal ? engine::Reachability::CarrierNetwork : engine::Reachability::LocalNetwork;
  }

  int64_t FreeStorageMegabytes() const override {
    auto folder = fs::absolute(AppFolders().persistent);
    while (!fs::exists(folder)) folder = folder.parent_path();  // it is made when the first file is written
    std::error_code error;
    const auto space = fs::space(folder, error);
    return error ? 0 : static_cast<int64_t>(space.available >> 20);
  }

 private:
  const int memoryMegabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
  const int processorCount = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
};

class LinuxSystem : public OperatingSystem {
 public:
  // The clipboard belongs to the window.
  void CopyToClipboard(std::string_view text) override {
    if (SDL_SetClipboardText(std::string(text).c_str()) != 0)
      LogWarning(std::string("Nothing was copied: ") + SDL_GetError());
  }

 protected:
  void Open(const std::string& address) override {
    // Forget the programs that have ended since; the others may be browsers.
    std::erase_if(opened, [](pid_t id) { return waitpid(id, nullptr, WNOHANG) != 0; });
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    // A browser that inherited a connection would keep it open after the client has closed it.
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    pid_t id = 0;
    const int error = posix_spawnp(&id, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
      LogError("Cannot open " + address + " with xdg-open: " + std::generic_category().message(error));
    else
      opened.push_back(id);
  }

 private:
  std::vector<pid_t> opened;
};

// There is no page inside the client; the browser shows it instead.
class BrowserView : public WebView {
 public:
  void Load(std::string_view address) override { AppServices().system->OpenAddress(address); }
};

}  // namespace

void UseLinuxServices(Services& services) {
  services.device = std::make_shared<LinuxDevice>();
  services.system = std::make_shared<LinuxSystem>();
  services.makeWebView = [] { return std::make_shared<BrowserView>(); };
}

}  // namespace engine
