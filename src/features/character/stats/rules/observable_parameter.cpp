#include "features/character/stats/rules/observable_parameter.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "net/cache_latest_api_result.h"
#include "proto/guild_contents.pb.h"

namespace character {
namespace {

// Tells the deltas that can change the total from the many that can't, such as coins and items.
class StoredDataChecker {
 public:
  StoredDataChecker(const app::StoredContext& stored, bool isJobDeckArena)
      : stored(stored), isJobDeckArena(isJobDeckArena), seen(Look()) {}

  bool Check(const proto::StoredData& delta) {
    if (!delta.has_player() && !delta.has_job() && !delta.has_job_deck() && !delta.has_arena())
      return CarriesSource(delta);
    const Seen before = std::exchange(seen, Look());
    return CarriesSource(delta) || before.numbers != seen.numbers ||
           (before.deck && seen.deck && before.deck != seen.deck && app::IsChangedEquipment(*before.deck, *seen.deck));
  }

 private:
  struct Numbers {
    bool operator==(const Numbers&) const = default;

    uint32_t achievementRank = 0, jobId = 0, jobLevel = 0, deckJobLevel = 0;
    std::optional<uint64_t> deckId;
  };
  struct Seen {
    Numbers numbers;
    std::shared_ptr<const puser::JobDeck> deck;
  };

  // Any change of these tables counts; their records aren't compared.
  static bool CarriesSource(const proto::StoredData& delta) {
    return delta.has_equipment() || delta.has_equipment_liberation() || delta.has_rune() || delta.has_job_skill() ||
           delta.has_anima() || delta.has_arena() || delta.has_elixir() || delta.has_title() ||
           delta.has_achievement_equipment() || delta.has_achievement_equipment_receive() ||
           delta.has_roriz_count_reward();
  }

  Seen Look() const {
    Seen now;
    const auto job = app::CurrentJob(stored);
    if (!job) return now;
    now.numbers.achievementRank = stored.Get<puser::Player>()->achievement_rank();
    now.numbers.jobId = job->job_id();
    now.numbers.jobLevel = job->level();
    now.deck = isJobDeckArena ? app::JobDeckArea(stored) : app::CurrentJobDeck(stored);
    if (!now.deck) return now;
    now.numbers.deckId = now.deck->id();
    if (const auto deckJob = app::FindRecord(stored.Get<proto::StoredJob>(), now.deck->job_id()))
      now.numbers.deckJobLevel = deckJob->level();
    return now;
  }

  const app::StoredContext& stored;
  bool isJobDeckArena;
  Seen seen;
};

}  // namespace

ObservableParameter::ObservableParameter(const app::StoredContext& stored, bool isJobDeckArena) {
  const auto rebuild = [this, &stored, isJobDeckArena] {
    if (app::CurrentJobDeck(stored))
      total.Set(ParameterFactory::CreateByTotal(stored, {.isJobDeckArena = isJobDeckArena}));
  };
  subscriptions << stored.ObserveStoredDataDelta().Subscribe(
      [rebuild, checker = StoredDataChecker(stored, isJobDeckArena)](const auto& delta) mutable {
        if (checker.Check(*delta)) rebuild();
      });
  // This stream starts with its current value, which causes the first build.
  subscriptions << net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().ObserveChanged().Subscribe(
      [rebuild](const auto&) { engine::RunContained(rebuild); });
}

rx::Observable<ParameterSet> ObservableParameter::ObserveParameterChanged() const {
  return total.Observe().Select([](const ParameterFactory::Total& built) { return built->Parameter(); });
}

rx::Observable<uint32_t> ObservableParameter::ObservePowerChanged() const {
  return total.Observe().Select([](const ParameterFactory::Total& built) { return built->Power(); });
}

std::unique_ptr<ObservableParameter> ObservableParameterFactory::CreateByTotal(bool isJobDeckArena) {
  return std::make_unique<ObservableParameter>(app::StoredContext::Instance(), isJobDeckArena);
}

rx::Observable<uint32_t> ObservePlayerPower() {
  return rx::Observable<uint32_t>::Create([](const rx::SinkPtr<uint32_t>& sink) {
    std::shared_ptr<ObservableParameter> total = ObservableParameterFactory::CreateByTotal();
    sink->Owns(
        total->ObservePowerChanged().Subscribe(sink->Feed<uint32_t>([sink](uint32_t power) { sink->OnNext(power); })));
    sink->Owns(rx::Disposable([total]() mutable { total.reset(); }));
  });
}

}  // namespace character
