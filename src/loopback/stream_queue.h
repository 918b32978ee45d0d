// The messages of a streaming service to one client, written on a thread of their own. So a client that doesn't read
// delays nobody else. It is cut off once too many messages wait for it.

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

  // Stream and call must outlive the queue.
  StreamQueue(grpc::ServerContext& context, Stream& stream) : context(context), stream(stream) {}
  // Writes all waiting messages first, unless the client is gone.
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
  // Ends the stream like a lost connection.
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
  size_t size = 0;  // bytes of all messages that aren't written yet
  bool isClosing = false;
  std::thread writing{[this] { WriteAll(); }};
};

}  // namespace loopback
