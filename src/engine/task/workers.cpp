#include "engine/task/workers.h"

#include <openssl/crypto.h>

#include <atomic>
#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

#include "engine/task/waits.h"

namespace engine {
namespace {

using Threads = boost::asio::thread_pool;

std::atomic<int> unfinishedWork = 0;

void Run(Threads& threads, std::function<void()> work) {
  ++unfinishedWork;
  boost::asio::post(threads, [work = std::move(work)] {
    work();
    --unfinishedWork;
    unfinishedWork.notify_all();
  });
}

}  // namespace

void RunOnWorker(std::function<void()> work) {
  // OpenSSL cleans up at exit, in reverse order of initialisation: initialise it here, so that it outlives the workers.
  [[maybe_unused]] static const int ciphers = OPENSSL_init_crypto(OPENSSL_INIT_ADD_ALL_CIPHERS, nullptr);
  static Threads workers(4);
  Run(workers, std::move(work));
}

void RunOnUrgentWorker(std::function<void()> work) {
  static Threads workers(2);
  Run(workers, std::move(work));
}

void WaitForWorkers() {
  while (const int unfinished = unfinishedWork) unfinishedWork.wait(unfinished);
}

}  // namespace engine
