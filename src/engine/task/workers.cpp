#include "engine/task/workers.h"

#include <openssl/crypto.h>

#include <atomic>
#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

#include "engine/task/waits.h"

namespace engine {
namespace {

std::atomic<int> unfinishedWork = 0;

}  // namespace

void RunOnWorker(std::function<void()> work) {
  // OpenSSL cleans up at exit, in reverse order of initialisation: initialise it here, so that it outlives the workers.
  [[maybe_unused]] static const int ciphers = OPENSSL_init_crypto(OPENSSL_INIT_ADD_ALL_CIPHERS, nullptr);
  static boost::asio::thread_pool workers(4);
  ++unfinishedWork;
  boost::asio::post(workers, [work = std::move(work)] {
    work();
    --unfinishedWork;
    unfinishedWork.notify_all();
  });
}

void WaitForWorkers() {
  while (const int unfinished = unfinishedWork) unfinishedWork.wait(unfinished);
}

}  // namespace engine
