#include "app/singleton.h"

#include <gtest/gtest.h>

#include "support/expected_error.h"

namespace app {
namespace {

std::vector<std::string> dropped;

struct Early : Singleton<Early> {
  ~Early() { dropped.push_back("early"); }
};

struct Late : Singleton<Late> {
  Late() : early(Early::Instance()) {}
  void OnDestroy() { dropped.push_back(&Instance() == this && &Early::Instance() == &early ? "late" : "too late"); }
  Early& early;
};

struct Stopwatch : Singleton<Stopwatch, Lifetime::Process> {
  int time = 0;
};

TEST(Singleton, SoftResetDestroysInstances) {
  engine::FrameLoop loop;
  dropped.clear();
  const Late* old = &Late::Instance();
  Stopwatch::Instance().time = 5;

  Hanger::DestroyHanger();
  EXPECT_EQ(&Late::Instance(), old) << "the old one answers until the end of the frame";
  loop.Step();
  EXPECT_EQ(dropped, (std::vector<std::string>{"late", "early"}));
  EXPECT_FALSE(Late::Exists());
  EXPECT_EQ(Stopwatch::Instance().time, 5);

  Hanger::ResetProcessState();
  EXPECT_EQ(Stopwatch::Instance().time, 0);
}

struct Careless : Singleton<Careless> {
  ~Careless() { Early::Instance(); }
};

TEST(Singleton, CreationDuringReleaseIsLogged) {
  const support::ExpectedError error("Early is made while");
  Careless::Instance();
  Hanger::ResetProcessState();
  EXPECT_FALSE(Early::Exists());
}

}  // namespace
}  // namespace app
