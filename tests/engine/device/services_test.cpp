#include "engine/device/services.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/io/files.h"
#include "engine/log.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(OperatingSystem, OpensWebAndMailAddressesOnly) {
  const support::FakeServices services;
  const LogCapture log;
  for (const auto* address : {"https://example.org/?q=a b", "HTTP://example.org", "mailto:help@example.org?body=a%0Ab"})
    AppServices().system->OpenAddress(address);
  EXPECT_THAT(services.system->opened,
              ElementsAre("https://example.org/?q=a%20b", "HTTP://example.org", "mailto:help@example.org?body=a%0Ab"));
  EXPECT_TRUE(log.Entries().empty());

  for (const auto* address : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", " https://a", "https:"})
    AppServices().system->OpenAddress(address);
  EXPECT_EQ(services.system->opened.size(), 3u);
  EXPECT_EQ(log.Entries().size(), 6u);
}

TEST(LinuxServices, PassAddressesToTheBrowserAsOneArgument) {
  const support::TemporaryFolder folder;
  ReplaceFile(folder / "xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.part\" && mv \"$0.part\" \"$0.done\"\n");
  std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
  const std::string path = getenv("PATH");
  setenv("PATH", (folder.path.string() + ":" + path).c_str(), 1);

  Services services;
  UseLinuxServices(services);
  services.system->OpenAddress("https://example.org/?a=$(id)&b=';x");
  std::optional<std::string> arguments;
  for (int i = 0; i < 1000 && !arguments; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    arguments = ReadFile(folder / "xdg-open.done");
  }
  EXPECT_EQ(arguments, "https://example.org/?a=$(id)&b=';x|");

  setenv("PATH", folder.path.c_str(), 1);
  std::filesystem::remove(folder / "xdg-open");
  const LogCapture log;
  services.system->OpenAddress("https://example.org/");
  EXPECT_TRUE(log.Contains("xdg-open"));
  setenv("PATH", path.c_str(), 1);
}

TEST(LinuxServices, DescribeTheDevice) {
  Services services;
  UseLinuxServices(services);
  const Device& device = *services.device;
  EXPECT_THAT(device.SystemDescription(), testing::MatchesRegex("Linux [0-9]+\\.[0-9]+.*"));
  EXPECT_GT(device.MemoryMegabytes(), 100);
  EXPECT_GE(device.ProcessorCount(), 1);
  EXPECT_GT(device.FreeStorageMegabytes(), 0);
  EXPECT_LE(device.BatteryLevel(), 1);

  const std::pair<const char*, std::string> cases[] = {{"de_AT.UTF-8", "AT"}, {"ja_JP", "JP"}, {"C.UTF-8", ""}};
  for (const auto& [locale, country] : cases) {
    setenv("LC_ALL", locale, 1);
    EXPECT_EQ(device.CountryCode(), country) << locale;
  }
  unsetenv("LC_ALL");
}

TEST(WebView, ParsesMessagesOfPages) {
  const auto message =
      WebViewMessage::Parse("game://open-uri?uri=https%3A%2F%2Fexample.org%2F%3Fa%3D1&flag&rate=5%&=x");
  EXPECT_EQ(message.scheme, "game");
  EXPECT_EQ(message.path, "open-uri");
  EXPECT_THAT(message.arguments,
              ElementsAre(Pair("flag", ""), Pair("rate", "5%"), Pair("uri", "https://example.org/?a=1")));
  EXPECT_EQ(WebViewMessage::Parse("game://close").path, "close");
  EXPECT_EQ(WebViewMessage::Parse("").scheme, "");
}

TEST(AppLife, QuitIsEmittedOnce) {
  const support::FakeServices services;
  int ends = 0;
  AppServices().life.ObserveQuit().Subscribe([&](auto) { ++ends; }).Forget();
  AppServices().life.Quit();
  AppServices().life.Quit();
  EXPECT_TRUE(AppServices().life.IsQuitting());
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace engine
