// What a streaming service sends to one client, written on a thread of its own: a client that doesn't read holds nobody
// else up, and is cut off once too much waits for it.

#pragma once

#include <grpcpp/server_context.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace loopback {

template <class Message, class Stream>
class StreamQueue {
 public:
  static constexpr size_t kMostWaiting = 1 << 20;  // bytes

  // Both must outlive it.
  StreamQueue(grpc::ServerContext& context, Stream& stream) : context(context), stream(stream) {}
  // What waits still goes out, unless the client is gone.
  ~StreamQueue() {
    {
      const std::lock_guard lock(guard);
      isClosing = true;
    }
    changed.notify_one();
    writing.join();
  }
  StreamQueue(const StreamQueue&) = delete;

  void Send(const Message& message) {
    const std::lock_guard lock(guard);
    waiting.push_back(message);
    size += message.ByteSizeLong();
    if (size > kMostWaiting) CutOff();
    changed.notify_one();
  }
  // As a lost connection would.
  void CutOff() { context.TryCancel(); }

 private:
  void WriteAll() {
    std::unique_lock lock(guard);
    while (true) {
      changed.wait(lock, [this] { return isClosing || !waiting.empty(); });
      if (waiting.empty()) return;
      const Message next = std::move(waiting.front());
      waiting.pop_front();
      lock.unlock();
      const bool isWritten = stream.Write(next);
      lock.lock();
      size -= next.ByteSizeLong();
      if (isWritten) continue;
      waiting.clear();
      size = 0;
    }
  }

  grpc::ServerContext& context;
  Stream& stream;
  std::mutex guard;
  std::condition_variable changed;
  std::deque<Message> waiting;
  size_t size = 0;  // of what waits and what is being written
  bool isClosing = false;
  std::thread writing{[this] { WriteAll(); }};
};

}  // namespace loopback
