/*
 * Queues drawing work on a pool of two threads, created by the first call.
 */
#include "engine/drawing/drawing_threads.h"

#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

namespace engine {

void RunOnDrawingThread(std::function<void()> draw) {
  static boost::asio::thread_pool threads(2);
  boost::asio::post(threads, std::move(draw));
}

}  // namespace engine
