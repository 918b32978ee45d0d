#include "support/other_client.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/errors.h"
#include "engine/ui/input.h"
#include "scene/navigation/scene_table.h"
#include "scene/navigation/transition.h"

namespace support {
namespace {

constexpr int kChildSocket = 3;
constexpr const char* kWorldVariable = "OTHER_CLIENTS_WORLD";
constexpr char kSeparator = '\n', kFailure = '!';

// Reads a message, if one has arrived. The pipe is closed once the other process has ended.
std::optional<std::string> Receive(int socket) {
  std::string message(size_t{1} << 16, '\0');
  const ssize_t size = ::recv(socket, message.data(), message.size(), MSG_DONTWAIT);
  if (size < 0) return std::nullopt;
  message.resize(static_cast<size_t>(size));
  return message;
}

void Send(int socket, const std::string& message) { ::send(socket, message.data(), message.size(), MSG_NOSIGNAL); }

// ---- the other process

class Guest {
 public:
  explicit Guest(const std::string& world) {
    player.keepsRealTime = [] { return true; };  // the world runs in another process
    game::UseLocalWorld(world);
    notifications = loop.Every(engine::Phase::EndOfFrame, [this] {
      if (services.notifications->permission == engine::NotificationPermission::Pending)
        services.notifications->permission = engine::NotificationPermission::Allowed;
    });
  }
  ~Guest() {
    engine::CancelForgottenTasks();
    loop.Release(&engine::SceneWorld::Current());
    app::Hanger::ResetProcessState();
  }

  void Serve() {
    for (;;) {
      const auto request = Receive(kChildSocket);
      if (request && request->empty()) return;
      if (request) {
        Send(kChildSocket, Answer(*request));
      } else {
        player.step(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
      }
    }
  }

 private:
  std::string Answer(const std::string& request) {
    const size_t split = request.find(kSeparator);
    const std::string what = request.substr(0, split), about = request.substr(split + 1);
    try {
      Do(what, about);
    } catch (const std::exception& problem) {
      return kFailure + ("\"" + what + " " + about + "\" failed: ") + problem.what();
    }
    std::string texts;
    for (const auto& text : journey::VisibleTexts()) texts += text + kSeparator;
    return texts + kSeparator;
  }

  void Do(const std::string& what, const std::string& about) {
    const auto shows = [&about](const std::string& text) { return text.find(about) != std::string::npos; };
    if (what == "open") {
      std::exchange(isStarted, true) ? scene::Transition::Jump(about) : game::StartAt(loop, about);
      const auto screen = scene::Data::Get(about).LoadName();
      player.WaitUntil([screen] { return engine::Scenes::Active() == screen; }, screen);
      player.Settle();
    } else if (what == "press") {
      player.Touch(about);
      player.Settle();
    } else if (what == "type") {
      engine::Input::Current().Type(about);
    } else if (what == "wait for text") {
      player.WaitUntil([&shows] { return std::ranges::any_of(journey::VisibleTexts(), shows); }, about);
    } else if (what == "wait for scene") {
      player.WaitUntil([&about] { return engine::Scenes::Active() == about; }, about);
      player.Settle();
    }
  }

  const TemporaryFolder folder;
  const FakeServices services;
  engine::FrameLoop loop;
  journey::Walker player{loop};
  rx::Disposable notifications;
  bool isStarted = false;
};

// The process that OtherClient starts; by itself it is no test.
TEST(OtherClient, DISABLED_Plays) {
  const char* const world = std::getenv(kWorldVariable);
  ASSERT_NE(world, nullptr);
  Guest(world).Serve();
}

}  // namespace

OtherClient::OtherClient(JourneyTest& test) : test(test) {
  int ends[2];
  if (::socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) throw engine::Error("No socket is left.");
  socket = ends[0];

  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, ends[1], kChildSocket);
  posix_spawn_file_actions_addclosefrom_np(&actions, kChildSocket + 1);
  std::string words[] = {"other_client", "--gtest_filter=OtherClient.DISABLED_Plays", "--gtest_also_run_disabled_tests",
                         "--gtest_brief=1"};
  char* const arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
  setenv(kWorldVariable, test.world.Address().c_str(), 1);
  const int problem = posix_spawn(&process, "/proc/self/exe", &actions, nullptr, arguments, environ);
  posix_spawn_file_actions_destroy(&actions);
  ::close(ends[1]);
  if (problem != 0) throw engine::Error("The other client can't be started.");
}

OtherClient::~OtherClient() {
  ::shutdown(socket, SHUT_RDWR);
  ::close(socket);
  int status = 0;
  test.WaitUntil([&] { return ::waitpid(process, &status, WNOHANG) != 0; });
  EXPECT_EQ(status, 0) << "The other client has failed; its output is above.";
}

std::string OtherClient::Ask(const std::string& what, const std::string& about) {
  Send(socket, what + kSeparator + about);
  // Both clients and the world live by the same clock.
  const auto ownPace = std::exchange(test.player.keepsRealTime, [] { return true; });
  std::optional<std::string> answer;
  test.player.WaitUntil([&] { return (answer = Receive(socket)).has_value(); },
                        "the other client to " + what + " " + about);
  test.player.keepsRealTime = ownPace;
  if (answer->empty()) throw engine::Error("The other client has ended.");
  if (answer->front() == kFailure) throw engine::Error("The other client: " + answer->substr(1));
  return *answer;
}

std::vector<std::string> OtherClient::Texts() {
  std::vector<std::string> texts;
  std::istringstream lines(Ask("look"));
  for (std::string line; std::getline(lines, line);) texts.push_back(line);
  return texts;
}

}  // namespace support
