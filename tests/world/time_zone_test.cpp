/*
 * Tests which hour offset a saved game goes by when the machine's own offset differs or changes,
 * and how days and periods come out of it. The saves folder holds the state: its player files show
 * that somebody has played, its time-zone file holds the kept offset, and its last write time
 * stands for the latest play. Tests therefore put files in place first and set the folder's age
 * last, just before asking for the offset. Others run whole worlds on a shifted clock.
 */
#include "world/time_zone.h"

#include <chrono>
#include <ctime>
#include <filesystem>
#include <map>
#include <optional>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/singleton.h"
#include "engine/io/files.h"
#include "support/environment_variable.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/temporary_folder.h"
#include "world/mission_checks.h"
#include "world/periods.h"

namespace world {
namespace {

using engine::DateTime;

// How far the world's clock must be ahead of the machine's to show a time in a zone.
int64_t SecondsUntil(DateTime time, double zone) {
  // Offsets count hours ahead of UTC, so taking the zone away gives UTC: 23:30 at -5 becomes 04:30
  // the next day.
  return time.AddHours(-zone).ToUnixSeconds() - DateTime::UtcNow().ToUnixSeconds();
}

constexpr double kNewYork = -5;

// This moment is already Wednesday in UTC, so Tuesday's area appears only if the zone is applied.
struct TuesdayNight : support::JourneyTest {
  TuesdayNight()
      : JourneyTest({.secondsLater = SecondsUntil(DateTime(2027, 1, 12, 23, 30), kNewYork), .timeZone = kNewYork}) {}
};

TEST_F(TuesdayNight, IsShownAsWhereTheGameWasBegun) {
  Open("field_normal");
  // The cut-off minute matches 23:30 to 23:39, which leaves room for a slow start.
  EXPECT_TRUE(Shows("23:3")) << "it goes on during the test";
  scene::Transition::Jump("dungeon_weekmonster");
  Settle();
  EXPECT_TRUE(Shows("Pearl Shallows")) << "Tuesday's area";
}

// The C library rereads TZ only at tzset, so each change needs a call after it. The variable is
// optional so that the destructor can restore it before that call; as a plain member it would
// outlive the destructor's body.
struct MachineIn {
  explicit MachineIn(const char* zone) : variable(std::in_place, "TZ", zone) { tzset(); }
  ~MachineIn() {
    variable.reset();
    tzset();
  }
  std::optional<support::EnvironmentVariable> variable;
};

TEST(TimeZone, OfTheMachineMayHavePartsOfHours) {
  // The signs are reversed in this notation.
  for (const auto& [name, hours] : std::map<const char*, double>{{"UTC", 0}, {"XST+5", -5}, {"XST-5:45", 5.75}}) {
    const MachineIn zone(name);
    EXPECT_EQ(MachinesTimeZone(), hours) << name;
  }
}

void SetAge(const std::filesystem::path& saves, double seconds) {
  using Clock = std::filesystem::file_time_type::clock;
  const std::chrono::duration<double> age(seconds);
  std::filesystem::last_write_time(saves, Clock::now() - std::chrono::duration_cast<Clock::duration>(age));
}

TEST(TimeZone, GameKeepsItsOwnApartFromSummerTime) {
  constexpr int64_t kNow = 1'800'000'000, kWeek = 7 * 24 * 3600;
  const support::TemporaryFolder folder;
  const auto saves = folder / "saves";
  EXPECT_EQ(KeptTimeZone(saves, 0, kNow), 0);
  EXPECT_EQ(KeptTimeZone(saves, kNewYork, kNow), kNewYork) << "nobody has played yet";
  engine::ReplaceFile(saves / "player-7.txt", "");
  // The rows share one folder, so their order matters. From -5 a step of one hour to -4 is
  // followed, while 1 and 5.75 are too far away and leave -5 in place.
  struct {
    double machines, kept;
  } starts[] = {{-4, -4}, {kNewYork, kNewYork}, {1, kNewYork}, {5.75, kNewYork}, {-4, -4}};
  for (const auto& start : starts) {
    SetAge(saves, kWeek);
    EXPECT_EQ(KeptTimeZone(saves, start.machines, kNow), start.kept) << start.machines;
  }

  // Without the file, 9 is assumed. A machine at 8 is one hour off and is followed; one at -5 is
  // not.
  for (const auto& [machines, kept] : std::map<double, double>{{kNewYork, 9}, {8, 8}}) {
    std::filesystem::remove(saves / "time-zone");
    // Removing a file renews the folder's write time, so the age has to be set afterwards.
    SetAge(saves, kWeek);
    EXPECT_EQ(KeptTimeZone(saves, machines, kNow), kept) << "earlier releases had the same time zone everywhere";
  }
}

// What players did in the first or last hours of a day would count for another one.
TEST(TimeZone, SummerTimeWaitsForWeekWithoutPlay) {
  const DateTime monday(2027, 3, 15);
  // The offset changes only if a new week began between play and now by both clocks; 22 hours are
  // enough in the second row. Play at 3.5 is 4.5 at -4, already Monday's game day, so -5 stays.
  struct {
    const char* when;
    double played, now, machines, kept;  // in hours after Monday began, by the clock of New York's winter
  } starts[] = {{"the same week", -30, -10, -4, kNewYork},
                {"the next week", -10, 12, -4, -4},
                {"Monday's game day, by the new clock", 3.5, 12, -4, kNewYork},
                {"still Sunday's, by the old clock", -10, 3.5, -4, kNewYork},
                {"still Sunday's, by the new clock", -10, 4.5, -6, kNewYork},
                {"Monday's, by the old clock", 4.5, 12, -6, kNewYork}};
  for (const auto& start : starts) {
    const support::TemporaryFolder folder;
    engine::ReplaceFile(folder / "player-7.txt", "");
    engine::ReplaceFile(folder / "time-zone", "-5");
    SetAge(folder.path, (start.now - start.played) * 3600);
    const int64_t now = monday.AddHours(start.now - kNewYork).ToUnixSeconds();
    EXPECT_EQ(KeptTimeZone(folder.path, start.machines, now), start.kept) << start.when;
  }
}

// Earlier releases had the same time zone everywhere.
TEST(TimeZone, DayOfAnOlderGameGoesOn) {
  const DateTime evening(2027, 1, 13, 20);
  for (const double machines : {kNewYork, 8.0}) {
    const support::TemporaryFolder folder;
    const auto saves = folder / "saves";
    const int64_t later = SecondsUntil(evening, 9);
    std::string day;
    {
      GameWorld before({.saves = saves, .secondsLater = later});
      before.AddPlayer(sample::kMira);
      before.Edit(sample::kMira, [&day](Request& request) { day = Today(request); });
    }
    std::filesystem::remove(saves / "time-zone");
    // Twelve hours on it is 08:00 on Thursday at 9, but 18:00 on Wednesday at -5, so a new day
    // here shows that the machine's offset was not taken.
    for (const int hours : {0, 12}) {
      GameWorld after({.saves = saves, .secondsLater = later + hours * 3600, .timeZone = machines});
      after.Edit(sample::kMira, [&](Request& request) {
        EXPECT_EQ(app::IsSameAppday(day, request.Now()), hours == 0) << machines;
        EXPECT_TRUE(app::IsSameWeekday(day, request.Now())) << machines;
      });
    }
  }
  app::Hanger::ResetProcessState();
}

// A season's prizes would be paid twice.
TEST(TimeZone, PeriodEndsOnceWhenSummerTimeEnds) {
  GameWorld world({});
  // Gives the id of the period that ended, or 0 if none did.
  const auto take = [&world](uint32_t id, DateTime end) {
    uint32_t ended = 0;
    world.Edit(0, [&](Request& request) {
      if (const auto period = TakeEndedPeriod(request, "season", Period{id, end})) ended = period->id;
    });
    return ended;
  };
  const int64_t start = world.UnixNow();
  const auto end = app::AppDateTime::FromUnixTime(start).AddHours(1);
  EXPECT_EQ(take(1, end), 0u);
  world.SetUnixNow(start + 5400);
  // At 1.5 hours the first end has passed, but the same id now comes with an end at 2 hours, so
  // nothing has ended yet.
  EXPECT_EQ(take(1, end.AddHours(1)), 0u);
  world.SetUnixNow(start + 7200);
  EXPECT_EQ(take(2, end.AddDays(14)), 1u);
  EXPECT_EQ(take(2, end.AddDays(14)), 0u);
}

}  // namespace
}  // namespace world
