// A second player with a client of their own, in a world of a journey test: this test program once more, as another
// process that is told what to touch.
//
//   support::OtherClient other(*this);  // Mira2, once the test's own player has logged in
//   other.Open("friend");
//   other.Press("buttonApprove");
//   EXPECT_THAT(other.Texts(), Contains("Mira"));
//
// For tests in tests/journey/, whose program knows the other side: tests/journey/other_client.cpp.

#pragma once

#include <string>
#include <vector>

#include "support/journey_test.h"

namespace support {

class OtherClient {
 public:
  explicit OtherClient(JourneyTest& test);
  ~OtherClient();  // what it has logged as an error fails the test
  OtherClient(const OtherClient&) = delete;

  // As in a JourneyTest; the world goes on meanwhile.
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
