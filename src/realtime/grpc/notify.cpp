#include "realtime/grpc/notify.h"

#include <grpcpp/channel.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/rx/subject.h"
#include "proto/enum_system.pb.h"
#include "realtime/grpc/call_thread.h"
#include "realtime/grpc/grpc_channel.h"
#include "streaming/notify.grpc.pb.h"

namespace realtime {
namespace {

constexpr double kSecondsBetweenStreams = 1;

bool IsExpulsion(const LumoNotify::NotifyEvent& event) {
  const auto notice = nlohmann::json::parse(event.generic(), nullptr, /*allow_exceptions=*/false);
  return notice.is_object() && notice.contains("type") &&
         notice["type"] == static_cast<int>(proto::PushNotificationGenericType::GuildExcluded);
}

}  // namespace

struct Notify::State : std::enable_shared_from_this<State> {
  State(const std::string& address, SessionToken session) : channel(address, KeepAlive::Notify(), std::move(session)) {}

  void Open();
  void Reopen(double seconds);
  void Close();
  void OnEvent(const Stream& from, const Event& event) {
    const bool isWanted = !isDisabled && (!isQuiet || IsExpulsion(*event));
    if (&from == stream.get() && !IsRepeated(*event) && isWanted) events.OnNext(event);
  }
  bool IsRepeated(const LumoNotify::NotifyEvent& event);
  void OnEnd(const Stream& ended, const grpc::Status& status);

  GrpcChannel channel;
  LumoNotify::NotifyRequest request;
  std::function<std::string()> registrationToken;
  std::shared_ptr<Stream> stream;  // none while there is no connection
  double openedAt = 0;             // when the stream was opened last
  bool isDisabled = false, isQuiet = false;
  int streams = 0;  // opened so far
  struct Heard {
    double time;  // of the first stream that told it
    int stream;   // the last one that did
    std::string event;
  };
  std::vector<Heard> heard;  // lately
  rx::Subject<Event> events;
  rx::Subject<rx::Unit> takenOver;
  rx::SerialDisposable retry;
};

// The call itself, which goes on beside the main thread and posts to it. Each open step keeps it alive.
class Notify::Stream : public std::enable_shared_from_this<Stream> {
 public:
  explicit Stream(std::shared_ptr<State> state)
      : call(LumoNotify::LumoNotify::NewStub(state->channel.Calls())
                 ->PrepareAsyncNotify(&context, state->request, &CallQueue())),
        state(std::move(state)) {
    this->state->channel.Authenticate(context);
  }

  void Start() {
    call->StartCall(Then([self = shared_from_this()](bool) { self->ReadNext(); }));
  }
  void Cancel() { context.TryCancel(); }

 private:
  void ReadNext() {
    call->Read(&event, Then([self = shared_from_this()](bool ok) { ok ? self->OnRead() : self->Finish(); }));
  }

  void OnRead() {
    const auto told = std::make_shared<const LumoNotify::NotifyEvent>(std::move(event));
    post([self = shared_from_this(), state = state, told] { state->OnEvent(*self, told); });
    ReadNext();
  }

  void Finish() {
    call->Finish(&status, Then([self = shared_from_this()](bool) {
      self->post([self, state = std::move(self->state)] { state->OnEnd(*self, self->status); });
    }));
  }

  grpc::ClientContext context;
  const std::unique_ptr<grpc::ClientAsyncReader<LumoNotify::NotifyEvent>> call;
  std::shared_ptr<State> state;  // goes back to the main thread at the end, to be destroyed there
  const std::function<void(std::function<void()>)> post = engine::FrameLoop::Current().Poster();
  LumoNotify::NotifyEvent event;
  grpc::Status status;
};

void Notify::State::Open() {
  Close();
  request.set_registrationtoken(registrationToken());
  stream = std::make_shared<Stream>(shared_from_this());
  stream->Start();
  openedAt = engine::FrameLoop::Current().Time().unscaled;
  ++streams;
}

void Notify::State::Close() {
  retry.Clear();
  if (const auto old = std::exchange(stream, nullptr)) old->Cancel();
}

// A stream may begin with the latest notices, as the last one may have lost them. The service can't know which of them
// have arrived. Another notice with the same words, such as a second invitation, isn't a repeated one.
bool Notify::State::IsRepeated(const LumoNotify::NotifyEvent& event) {
  constexpr double kSecondsToRepeat = 75;  // a bit longer than the service does
  constexpr double kSecondsToBegin = 10;   // all repeated notices arrive in this time
  const double now = engine::FrameLoop::Current().Time().unscaled;
  std::erase_if(heard, [now](const Heard& each) { return each.time + kSecondsToRepeat < now; });
  const auto bytes = event.SerializeAsString();
  const bool isBeginning = now < openedAt + kSecondsToBegin;
  const auto known = std::ranges::find_if(
      heard, [&](const Heard& each) { return isBeginning && each.stream != streams && each.event == bytes; });
  if (known == heard.end()) {
    heard.push_back({now, streams, bytes});
    return false;
  }
  known->stream = streams;
  return true;
}

// Reopens the stream at once, as notices are lost meanwhile: a proxy ends streams that are silent for a while, but
// keeps the connection. A service that refuses each time must not be flooded, so streams begin at least a second apart.
// Where another client of the player listens, this one is done.
void Notify::State::OnEnd(const Stream& ended, const grpc::Status& status) {
  if (&ended != stream.get()) return;
  stream.reset();
  const auto code = status.error_code();
  if (code == grpc::StatusCode::OK) return;
  if (code == grpc::StatusCode::ABORTED) {
    channel.ShutDown();  // a lost connection would otherwise open the stream again, and end the other client's
    if (!isDisabled) takenOver.OnNext({});
    return;
  }
  engine::LogInfo(std::string("Stream Canceled. ") + GrpcError(status).what());
  const double age = engine::FrameLoop::Current().Time().unscaled - openedAt;
  Reopen(std::max(0.0, kSecondsBetweenStreams - age));
}

// Waits for the connection, if that is lost, too.
void Notify::State::Reopen(double seconds) {
  const auto reopen = [this] { channel.State() == ChannelState::Ready ? Open() : Reopen(kSecondsBetweenStreams); };
  retry = engine::FrameLoop::Current().AfterSeconds(seconds, reopen, engine::Clock::Unscaled);
}

Notify::Notify(const std::string& address, SessionToken session)
    : state(std::make_shared<State>(address, std::move(session))) {}

Notify::~Notify() {
  subscriptions.Dispose();
  state->Close();
  state->channel.ShutDown();
  state->events.OnCompleted();
}

void Notify::StartEvent(uint64_t playerId, std::function<std::string()> registrationToken) {
  state->request.set_userid(std::to_string(playerId));
  state->request.set_store(LumoNotify::storeGooglePlay);
  state->registrationToken = std::move(registrationToken);
  subscriptions << state->channel.ObserveState().Subscribe([state = state.get()](ChannelState now) {
    if (now == ChannelState::Idle) state->channel.ConnectAsync();
    if (now == ChannelState::Ready) state->Open();
  });
}

void Notify::SetDisabled(bool isDisabled) { state->isDisabled = isDisabled; }
void Notify::SetQuiet(bool isQuiet) { state->isQuiet = isQuiet; }
rx::Observable<Notify::Event> Notify::NotifyAsObservable() const { return state->events; }
rx::Observable<rx::Unit> Notify::ObserveTakenOver() const { return state->takenOver; }

}  // namespace realtime
