// A second player with a client of their own in the world of a journey test. The client is a second process of the test
// program, to which the test sends its commands.
//
//   support::OtherClient other(*this);  // Mira2, once the test's own player has logged in
//   other.Open("friend");
//   other.Press("buttonApprove");
//   EXPECT_THAT(other.Texts(), Contains("Mira"));
//
// Only for tests in tests/journey/, whose program has the second process's part: tests/journey/other_client.cpp.

#pragma once

#include <string>
#include <vector>

#include "support/journey_test.h"

namespace support {

class OtherClient {
 public:
  explicit OtherClient(JourneyTest& test);
  ~OtherClient();  // fails the test if the client has logged an error
  OtherClient(const OtherClient&) = delete;

  // The same as in a JourneyTest. The world is stepped meanwhile.
  void Open(const std::string& scene) { Ask("open", scene); }
  void Press(const std::string& name) { Ask("press", name); }
  void Type(const std::string& text) { Ask("type", text); }
  void WaitForText(const std::string& words) { Ask("wait for text", words); }
  void WaitForScene(const std::string& scene) { Ask("wait for scene", scene); }
  std::vector<std::string> Texts();

 private:
  std::string Ask(const std::string& what, const std::string& about = {});

  JourneyTest& test;
  int socket = -1;
  int process = 0;
};

}  // namespace support
