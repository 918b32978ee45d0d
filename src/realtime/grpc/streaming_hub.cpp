/*
 * Keeps one two-way call to the party service open and matches its answers to requests by message
 * id. The hub and its State are used on the main thread; Stream does the gRPC work on the call
 * thread and posts messages and the final status back. State and Stream own each other while the
 * call runs, and the end of the call or Close breaks this cycle. After either, the hub stays
 * closed and can't be reopened.
 */
#include "realtime/grpc/streaming_hub.h"

#include <grpcpp/channel.h>

#include <deque>
#include <map>
#include <mutex>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "realtime/grpc/call_thread.h"
#include "realtime/grpc/grpc_channel.h"
#include "streaming/party.grpc.pb.h"

namespace realtime {

struct StreamingHub::State {
  std::function<void(PartyResponse)> receive;
  std::shared_ptr<Stream> stream;  // null once the connection has ended
  // The requests that wait for an answer, by message id.
  std::map<int32_t, engine::TaskSource<PartyResponse>> requests;
  engine::TaskSource<> disconnected;
  int32_t lastMessageId = 0;
  bool isClosed = false;

  void OnResponse(PartyResponse response) {
    if (isClosed) return;
    // The entry is removed before its task completes, so code resumed by the answer may send new
    // requests. Ids start at 1: a message with id 0, or a second answer to the same id, goes to
    // `receive`.
    if (const auto request = requests.extract(response->message_id()))
      return void(request.mapped().SetResult(response));
    receive(std::move(response));
  }

  void OnEnd(const grpc::Status& status) {
    // Must come before CancelRequests, which sets isClosed. After our own Close the cancelled
    // status is expected and isn't logged.
    if (!isClosed && !status.ok()) HandleTimeout(GrpcError(status));
    CancelRequests();
    stream.reset();
    disconnected.SetResult();
  }

  void CancelRequests() {
    // Set first, and the map is emptied before the loop, so a caller that resumes with the error
    // and sends again gets ObjectDisposed instead of changing the map during the loop. A second
    // call finds nothing to cancel.
    isClosed = true;
    for (const auto& [id, request] : std::exchange(requests, {})) {
      request.SetError(std::make_exception_ptr(engine::Cancelled()));
    }
  }
};

// A gRPC call, which runs on the call thread and posts its results to the main thread. Each pending operation keeps it
// alive.
class StreamingHub::Stream : public std::enable_shared_from_this<Stream> {
 public:
  // The call is only prepared here, so the session token can still be added to its context.
  Stream(const GrpcChannel& channel, std::shared_ptr<State> state)
      : call(LumoParty::LumoParty::NewStub(channel.Calls())->PrepareAsyncConnect(&context, &CallQueue())),
        state(std::move(state)) {
    channel.Authenticate(context);
  }

  // Separate from the constructor because shared_from_this needs an existing owner. A failed start
  // needs no check: the first read then fails too and leads to Finish.
  void Start() {
    call->StartCall(Then([self = shared_from_this()](bool) {
      self->OnStarted();
      self->ReadNext();
    }));
  }

  // gRPC allows one write at a time, so requests queue up here, also those made before the call
  // has started.
  void Write(LumoParty::PartyRequest request) {
    const std::lock_guard lock(guard);
    outgoing.push_back(std::move(request));
    WriteNext();
  }

  // Completes the request stream, so that the server sees a regular end, then cancels the call. It doesn't wait for a
  // pending write, which may never finish.
  void Close() {
    const std::lock_guard lock(guard);
    // isOpen becomes false in either case, so OnWritten won't send what is still queued.
    if (!std::exchange(isOpen, false) || isWriting) return context.TryCancel();
    call->WritesDone(Then([self = shared_from_this()](bool) { self->context.TryCancel(); }));
  }

 private:
  void OnStarted() {
    const std::lock_guard lock(guard);
    isOpen = true;
    WriteNext();
  }

  // Call this with `guard` locked.
  void WriteNext() {
    if (!isOpen || isWriting || outgoing.empty()) return;
    isWriting = true;
    call->Write(outgoing.front(), Then([self = shared_from_this()](bool ok) { self->OnWritten(ok); }));
  }

  void OnWritten(bool ok) {
    const std::lock_guard lock(guard);
    // Removed only now, as the front was in use until the write ended. After a failure the rest is
    // never sent; OnEnd cancels the requests that wait for it.
    outgoing.pop_front();
    isWriting = false;
    isOpen = isOpen && ok;
    WriteNext();
  }

  void ReadNext() {
    call->Read(&response, Then([self = shared_from_this()](bool ok) { ok ? self->OnRead() : self->Finish(); }));
  }

  void OnRead() {
    const auto told = std::make_shared<const LumoParty::PartyResponse>(std::move(response));
    // Posted before the next read begins, which keeps the messages in order and reuses `response`
    // only after its content has moved out.
    post([state = state, told] { state->OnResponse(told); });
    ReadNext();
  }

  void Finish() {
    const std::lock_guard lock(guard);
    isOpen = false;
    call->Finish(&status, Then([self = shared_from_this()](bool) {
      // Moving the state out ends the Stream's ownership of it.
      self->post([state = std::move(self->state), status = self->status] { state->OnEnd(status); });
    }));
  }

  // Declared before `call`, so it is built before it and destroyed after it.
  grpc::ClientContext context;
  const std::unique_ptr<grpc::ClientAsyncReaderWriter<LumoParty::PartyRequest, LumoParty::PartyResponse>> call;
  std::shared_ptr<State> state;  // returned to the main thread at the end, to be destroyed there
  const std::function<void(std::function<void()>)> post = engine::FrameLoop::Current().Poster();
  LumoParty::PartyResponse response;
  grpc::Status status;

  std::mutex guard;                              // protects the members below
  std::deque<LumoParty::PartyRequest> outgoing;  // the first one is being written
  bool isOpen = false;
  bool isWriting = false;
};

StreamingHub::StreamingHub(const GrpcChannel& channel, std::function<void(PartyResponse)> receive)
    : state(std::make_shared<State>()) {
  state->receive = std::move(receive);
  state->stream = std::make_shared<Stream>(channel, state);
  state->stream->Start();
}

engine::Task<PartyResponse> StreamingHub::WriteWithResponseAsync(const LumoParty::PartyRequest& request) {
  // Also covers a connection that the service ended, so `stream` isn't null below.
  if (state->isClosed) throw engine::ObjectDisposed("StreamingHub");
  const int32_t messageId = ++state->lastMessageId;
  // Registered before the write, so the answer finds its entry.
  const auto response = state->requests[messageId].GetTask();
  auto numbered = request;
  numbered.set_message_id(messageId);
  state->stream->Write(std::move(numbered));
  return response;
}

engine::Task<> StreamingHub::WaitForDisconnected() const { return state->disconnected.GetTask(); }

// Pending requests are cancelled at once, while WaitForDisconnected completes only when the call
// has really ended. A second Close does nothing.
void StreamingHub::Close() {
  if (const auto stream = std::exchange(state->stream, nullptr)) stream->Close();
  state->CancelRequests();
}

}  // namespace realtime
