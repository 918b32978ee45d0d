#include "engine/timeline/timeline_player.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_world.h"

namespace engine {
namespace {

// Records its calls: "a+" for Started, "a" for Frame, "a-" for Stopped.
struct Note : ClipBehaviour {
  char name;
  std::string* told;
  std::function<void()> onStart = {}, onFrame = {}, onStop = {};

  Note(char name, std::string& told) : name(name), told(&told) {}
  void Tell(const char* what, const std::function<void()>& then) const {
    *told += name;
    *told += what;
    if (then) then();
  }
  void Started(const ClipMoment&) override { Tell("+", onStart); }
  void Frame(const ClipMoment&) override { Tell("", onFrame); }
  void Stopped() override { Tell("-", onStop); }
};

struct Timelines : testing::Test {
  std::string told;  // declared first, as the world's end still causes calls
  FrameLoop loop;
  SceneWorld world;
  TimelinePlayer& player = SceneObject::Make("model").Add<TimelinePlayer>();

  static TimelinePtr Of(double duration, std::vector<TimelineClip> clips, bool loops = false) {
    auto track = std::make_shared<TimelineTrack>(TimelineTrack{.name = "track", .clips = std::move(clips)});
    return std::make_shared<Timeline>(Timeline{.duration = duration, .loops = loops, .tracks = {track}});
  }
  TimelineClip Clip(char name, double start, double duration) { return MakeClip(start, duration, Note(name, told)); }
  // Plays a timeline and applies its start; in the client, the first frame comes a little later.
  void Play(TimelinePtr timeline) {
    player.Play(std::move(timeline));
    loop.Step(0);
  }
  std::string Steps(int count, double seconds) {
    told.clear();
    for (int i = 0; i < count; ++i) {
      loop.Step(seconds);
      told += ' ';
    }
    return told;
  }
};

TEST_F(Timelines, CallTheirClips) {
  const auto stopped = player.ObserveStopped().Subscribe([&](auto) { told += '!'; });
  Play(Of(1, {Clip('a', 0, 0.5), Clip('b', 0.25, 0.5), Clip('s', 0.3, 0.1), Clip('z', 0.5, 0)}));
  EXPECT_EQ(told, "a+a");
  EXPECT_EQ(Steps(4, 0.25), "b+ab a-s+s-z+z-b b- ! ");
  EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Timelines, LoopWithoutStopping) {
  const auto stopped = player.ObserveStopped().Subscribe([&](auto) { told += '!'; });
  Play(Of(1, {Clip('a', 0, 1)}, true));
  EXPECT_EQ(Steps(3, 0.5), "a a-a+a a ");
  EXPECT_EQ(player.Time(), 0.5);
  player.Stop();
  EXPECT_EQ(told, "a a-a+a a a-!");
  player.Stop();
  EXPECT_EQ(told, "a a-a+a a a-!");
}

TEST_F(Timelines, EmptyLoopEnds) {
  Play(Of(1e-10, {Clip('a', 0, 1e-10)}, true));
  Steps(1, 0.1);
  EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Timelines, ClipWeightsEaseInAndOut) {
  TimelineClip clip{.start = 1, .duration = 4, .easeIn = 1, .easeOut = 2};
  struct {
    double time;
    float weight;
  } cases[] = {{0.9, 0}, {1, 0}, {1.5, 0.5}, {2.5, 1}, {4, 0.5}, {4.5, 0.15625}, {5, 0}};
  for (const auto& c : cases) EXPECT_FLOAT_EQ(clip.At(c.time).weight, c.weight) << c.time;
}

struct Sum : TrackMixer {
  std::string* told;
  explicit Sum(std::string& told) : told(&told) {}
  void Started(TimelinePlayer&, Entity* target) override {
    *told += FindIn<TimelinePlayer>(target) ? "bound " : "free ";
  }
  void Frame(const std::vector<MixerInput>& inputs) override {
    for (const auto& input : inputs) *told += input.playing ? dynamic_cast<Note&>(*input.behaviour).name : '.';
  }
  void Stopped() override { *told += "end"; }
};

TEST_F(Timelines, MixTheClipsOfATrack) {
  const auto track = std::make_shared<TimelineTrack>(
      TimelineTrack{.name = "mixed", .clips = {Clip('a', 0, 0.5), Clip('b', 0.25, 0.5)}, .makeMixer = [this] {
                      return std::make_unique<Sum>(told);
                    }});
  const auto timeline = std::make_shared<Timeline>(Timeline{.duration = 0.5, .tracks = {track}});
  player.Bind(track, player.Object());
  player.Play(timeline);
  EXPECT_EQ(told, "bound ");
  loop.Step(0);
  EXPECT_EQ(Steps(2, 0.25), "b+abab a-b.bb-end ");

  player.SetMuted("mixed", true);
  player.Play(timeline);
  player.SetMuted("mixed", false);  // applies to the next playback only
  EXPECT_EQ(Steps(3, 0.25), "   ");
}

TEST_F(Timelines, PauseWhileTheirObjectIsInactive) {
  Play(Of(2, {Clip('a', 0, 2)}));
  player.SetSpeed(0.5);
  Steps(1, 0.5);
  player.Object().SetActive(false);
  EXPECT_EQ(Steps(2, 5), "  ");
  player.Object().SetActive(true);
  EXPECT_EQ(Steps(2, 0.5), "a a ");
  EXPECT_EQ(player.Time(), 0.75);
  player.Object().Destroy();
  EXPECT_EQ(Steps(1, 0), "aa- ");
}

TEST_F(Timelines, ClipsMaySetTheTime) {
  Note back('j', told);
  back.onFrame = [&] { player.SetTime(0.25); };
  Play(Of(1, {Clip('a', 0.25, 0.5), MakeClip(0.75, 0.25, back)}));
  EXPECT_EQ(Steps(5, 0.25), "a+a a a-j+j j-a+a a-j+j ");
}

TEST_F(Timelines, FailingClipDoesntStopTheOthers) {
  const LogCapture log;
  Note bad('x', told);
  bad.onStart = [] { throw std::runtime_error("no effect"); };
  player.Play(Of(1, {MakeClip(0, 1, bad), Clip('a', 0, 1)}));
  EXPECT_EQ(Steps(1, 0.1), "x+a+xa ");
  EXPECT_TRUE(log.Contains("no effect"));
}

// A minimal state machine of a character: each state is a timeline with the name of the next state.
struct States {
  TimelinePlayer& player;
  std::map<std::string, TimelinePtr> timelines;
  std::map<std::string, std::string> next;
  std::string current = {}, entered = {};
  bool done = false;

  void Force(const std::string& state) {
    current = state;
    entered += state + ' ';
    player.Play(timelines.at(state));
    done = false;
  }
  void OnStopped() {
    done = true;
    if (next.contains(current)) Force(next[current]);
  }
};

struct StateTimelines : Timelines {
  States states{player, {}, {}};
  rx::Disposable stopped = player.ObserveStopped().Subscribe([this](auto) { states.OnStopped(); });
};

TEST_F(StateTimelines, ForcingTheCurrentStateRestartsIt) {
  states.timelines["Run"] = Of(1, {Clip('a', 0, 1)});
  states.Force("Run");
  Steps(1, 0.5);
  told.clear();
  states.Force("Run");
  EXPECT_EQ(told, "a-");
  EXPECT_EQ(player.Time(), 0);
  EXPECT_FALSE(states.done);
  EXPECT_EQ(states.entered, "Run Run ");
}

TEST_F(StateTimelines, NextStateStartsInTheSameFrame) {
  states.timelines = {{"Hit", Of(1, {Clip('a', 0, 1)})}, {"Idle", Of(1, {Clip('b', 0, 1)})}, {"Fall", Of(0, {})}};
  states.next = {{"Hit", "Fall"}, {"Fall", "Idle"}};
  states.Force("Hit");
  Steps(1, 0.5);
  EXPECT_EQ(states.current, "Hit");
  EXPECT_EQ(Steps(1, 0.5), "a- ");
  EXPECT_EQ(states.current, "Fall");
  EXPECT_FALSE(states.done);
  EXPECT_EQ(Steps(3, 0.5), " b+b b- ");
  EXPECT_TRUE(states.done);  // there is no next state
}

TEST_F(StateTimelines, ClipMayForceAState) {
  for (const bool inFrame : {false, true}) {
    Note turn('t', told);
    (inFrame ? turn.onFrame : turn.onStart) = [&] { states.Force("Down"); };
    states.timelines["Hit"] = Of(1, {Clip('a', 0, 1), MakeClip(0.25, 0.5, turn), Clip('z', 0.25, 0.5)});
    states.timelines["Down"] = Of(1, {Clip('d', 0, 1)});
    states.Force("Hit");
    loop.Step(0);
    EXPECT_EQ(Steps(1, 0.25), inFrame ? "t+z+ata-t-z- " : "t+a-t- ");
    EXPECT_EQ(states.current, "Down");
    EXPECT_EQ(Steps(1, 0.25), "d+d ");
    player.Stop();
  }
}

// If another state is forced while a state's clips are being stopped, the later one is used.
TEST_F(StateTimelines, ClipMayForceAStateWhileStopping) {
  Note last('l', told);
  last.onStop = [&] { states.Force("Down"); };
  states.timelines = {
      {"Hit", Of(1, {MakeClip(0, 1, last)})}, {"Run", Of(1, {Clip('r', 0, 1)})}, {"Down", Of(1, {Clip('d', 0, 1)})}};
  states.Force("Hit");
  Steps(1, 0.25);
  states.Force("Run");
  EXPECT_EQ(states.current, "Down");
  EXPECT_EQ(Steps(1, 0.25), "d+d ");
}

}  // namespace
}  // namespace engine
