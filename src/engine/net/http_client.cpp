/*
 * Runs HTTP transfers on one background thread and brings their results back to the main thread.
 * HttpClient::Start queues a transfer, and the thread wraps it in an Exchange, whose callbacks
 * collect headers and body. News lists the transfers with something to tell, and Poll takes that
 * list on the main thread, where Deliver feeds the download handler and publishes the reply. A
 * full buffer pauses the transfer until Deliver has emptied it and woken the thread. Locks are
 * held only to hand data over, not while a handler runs.
 */
#include "engine/net/http_client.h"

#include <curl/curl.h>

#include <condition_variable>
#include <csignal>
#include <thread>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/net/http_transfer.h"
#include "engine/net/trust.h"
#include "engine/net/url.h"

namespace engine {
namespace {

// The amount of data that may wait for a download handler before the transfer pauses.
constexpr std::size_t kRoom = 1 << 20;
// The maximum size of a decompressed body without a download handler.
constexpr std::size_t kLargestBody = std::size_t{256} << 20;
// Applies to transfers with a download handler whose request sets no stall timeout of its own.
constexpr std::chrono::seconds kDownloadStall{60};

struct Release {
  void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};

// The result points into `text` and mustn't outlive it. " a b\r\n" gives "a b", and blanks alone
// give an empty view.
std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n";
  const auto first = text.find_first_not_of(kBlanks);
  // Without this check, substr would throw for a position past the end.
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

// Transfers with news for the main thread.
class News {
 public:
  void Add(const std::shared_ptr<HttpTransfer>& transfer) {
    {
      const std::lock_guard lock(guard);
      // A transfer is listed once until it is taken: one Deliver picks up all that has gathered
      // since the last one.
      if (std::ranges::find(transfers, transfer) != transfers.end()) return;
      transfers.push_back(transfer);
      // `post` is empty while no request was started under a frame loop; the program then has to
      // call Poll itself.
      if (post) post([] { HttpClient::Poll(); });
    }
    arrival.notify_one();
  }

  // Sets how to post to the current frame loop.
  void PostBy(std::function<void(std::function<void()>)> poster) {
    const std::lock_guard lock(guard);
    post = std::move(poster);
    if (!transfers.empty()) post([] { HttpClient::Poll(); });  // the loop that they were posted to may have ended
  }

  // Zero patience returns at once. The list is moved out so that transfers are delivered without
  // the lock: a handler that sends another request gets to PostBy, which takes the same mutex.
  std::vector<std::shared_ptr<HttpTransfer>> Take(std::chrono::milliseconds patience) {
    std::unique_lock lock(guard);
    if (patience.count() > 0) arrival.wait_for(lock, patience, [this] { return !transfers.empty(); });
    return std::exchange(transfers, {});
  }

 private:
  std::mutex guard;
  std::condition_variable arrival;
  std::vector<std::shared_ptr<HttpTransfer>> transfers;
  std::function<void(std::function<void()>)> post;
};

// An HTTP exchange on the transfer thread.
class Exchange {
 public:
  Exchange(std::shared_ptr<HttpTransfer> transfer, News& news);

  CURL* Handle() const { return easy.get(); }
  bool Dropped() const { return transfer->dropped; }
  void GoOnIfThereIsRoom();
  void Finish(CURLcode code);

 private:
  void SetConnection();
  void SetRequest();
  void SetTimeouts();
  void SetCallbacks();
  // The library takes the value as a C vararg, so its type must be exactly what the option
  // expects: long for plain numbers, hence 1L and not 1.
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(easy.get(), option, value);
  }
  // Appending returns the head of the list, so ownership is given up for the call and taken back.
  // The library copies the line.
  void AddHeader(const std::string& line) { headers.reset(curl_slist_append(headers.release(), line.c_str())); }

  void ReadHeader(std::string_view line);
  std::size_t TakeBody(std::string_view data);
  int ReadStatus();
  // Asked each time a connection is ready for the request. The first call permits it and records
  // that; later ones permit only a request without a body, so a GET gets true, true and a POST
  // true, false.
  bool MaySend() { return !std::exchange(wasSent, true) || !transfer->body; }

  std::shared_ptr<HttpTransfer> transfer;
  News& news;
  // Declared before `easy` and so destroyed after it, because the library refers to this list
  // without copying it.
  std::unique_ptr<curl_slist, Release> headers;
  std::unique_ptr<CURL, Release> easy{curl_easy_init()};
  char error[CURL_ERROR_SIZE] = "";
  HttpReply reply;
  std::string statusLine;
  bool wasSent = false;
  // The transfer thread's own note that the library is paused; `transfer->full` is the shared flag
  // that the main thread clears.
  bool paused = false;
};

Exchange::Exchange(std::shared_ptr<HttpTransfer> order, News& news) : transfer(std::move(order)), news(news) {
  SetConnection();
  SetRequest();
  SetTimeouts();
  SetCallbacks();
}

void Exchange::SetConnection() {
  Set(CURLOPT_PRIVATE, this);
  Set(CURLOPT_ERRORBUFFER, error);
  // Without this, the library may use signals for timeouts, which doesn't suit a program with
  // several threads.
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_QUICK_EXIT, 1L);
  Set(CURLOPT_TCP_KEEPALIVE, 1L);
  Set(CURLOPT_MAXAGE_CONN, 50L);  // servers close idle connections after a minute, which could interrupt a POST
  const auto address = EscapeAddress(transfer->url);
  // The library copies this string, so the local variable may go.
  Set(CURLOPT_URL, address.c_str());
  // Connect to this machine directly, without a proxy.
  if (IsLoopback(address)) Set(CURLOPT_NOPROXY, "*");
  // The library knows other schemes too, such as "file:", which would otherwise be accepted.
  Set(CURLOPT_PROTOCOLS_STR, "http,https");
  const auto authorities = TrustedAuthorities();
  if (!authorities.empty()) Set(CURLOPT_CAINFO, authorities.c_str());
}

void Exchange::SetRequest() {
  // The library sends a header with an empty value only if it is written as "Name;". "Name:" would
  // remove the header instead.
  for (const auto& [name, value] : transfer->headers) AddHeader(name + (Trimmed(value).empty() ? ";" : ": " + value));
  if (transfer->body) {
    Set(CURLOPT_POST, 1L);
    // The library doesn't copy the body. It stays in place because the exchange shares the
    // transfer, whose request doesn't change after sending.
    Set(CURLOPT_POSTFIELDS, transfer->body->data());
    // With an explicit size, the body may contain NUL bytes.
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer->body->size()));
    // Set empty headers: otherwise the library declares raw bytes as a form, and asks for permission before a long
    // body.
    if (!transfer->headers.contains("Content-Type")) AddHeader("Content-Type: application/octet-stream");
    AddHeader("Expect:");
  } else if (transfer->headers.empty()) {
    // Redirections are followed only within the same server, as the headers identify the player and the session.
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    // An eleventh redirection ends the transfer with ConnectionError. Requests that don't follow
    // any get the 3xx answer itself, which Finish turns into ProtocolError.
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_REDIR_PROTOCOLS_STR, transfer->url.starts_with("https:") ? "https" : "http,https");
  }
  // Must come after the last AddHeader, since the first one changes the head of the list from
  // null.
  Set(CURLOPT_HTTPHEADER, headers.get());
  // Don't compress downloads: files are compressed already, and handlers compare their sizes.
  if (!transfer->toHandler) Set(CURLOPT_ACCEPT_ENCODING, "");
}

void Exchange::SetTimeouts() {
  // A value set by the request wins, even zero: a download has 60 seconds by default, but none
  // after SetStallTimeout(0). The transfer fails if it stays below one byte per second for that
  // long.
  const auto stall = transfer->stallTimeout.value_or(transfer->toHandler ? kDownloadStall : std::chrono::seconds(0));
  Set(CURLOPT_CONNECTTIMEOUT, 20L);
  Set(CURLOPT_TIMEOUT, static_cast<long>(transfer->timeout.count()));
  Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
  Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(stall.count()));
}

void Exchange::SetCallbacks() {
  // If a reused connection ends without an answer, the library would silently repeat the request. The server may
  // already have processed a POST, and only the player may repeat a purchase.
  using Permission = int (*)(Exchange*, char*, char*, int, int);
  Set(CURLOPT_PREREQDATA, this);
  // A refusal ends the transfer with CURLE_ABORTED_BY_CALLBACK, for which Finish has its own
  // message. The cast makes the lambda a plain function pointer, as a vararg needs.
  Set(CURLOPT_PREREQFUNCTION, Permission([](Exchange* self, char*, char*, int, int) {
        return self->MaySend() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
      }));
  using Callback = std::size_t (*)(char*, std::size_t, std::size_t, Exchange*);
  // Keeps a proxy's answer to CONNECT out of ReadHeader, where it would look like a response of
  // the server.
  Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
  Set(CURLOPT_HEADERDATA, this);
  Set(CURLOPT_HEADERFUNCTION, Callback([](char* data, std::size_t, std::size_t size, Exchange* self) {
        self->ReadHeader({data, size});
        return size;
      }));
  Set(CURLOPT_WRITEDATA, this);
  Set(CURLOPT_WRITEFUNCTION,
      Callback([](char* data, std::size_t, std::size_t size, Exchange* self) { return self->TakeBody({data, size}); }));
}

void Exchange::ReadHeader(std::string_view line) {
  // Each response in a chain of redirections starts with a new status line.
  if (line.starts_with("HTTP/")) {
    statusLine = Trimmed(line);
    reply.headers.clear();
    return;
  }
  const auto colon = line.find(':');
  // The blank line that ends the headers comes here too.
  if (colon == std::string_view::npos) return;
  auto& value = reply.headers[std::string(line.substr(0, colon))];
  // "X-A: 1" followed by "X-A: 2" gives "1, 2".
  if (!value.empty()) value += ", ";
  value += Trimmed(line.substr(colon + 1));
}

// Also publishes the status and the byte counts through atomics, so that the main thread can show
// progress during the transfer. The status is 0 if no response came.
int Exchange::ReadStatus() {
  long status = 0;
  curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
  transfer->status = static_cast<int>(status);
  curl_off_t length = -1;
  curl_easy_getinfo(easy.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  transfer->length = length;
  curl_off_t received = 0;
  curl_easy_getinfo(easy.get(), CURLINFO_SIZE_DOWNLOAD_T, &received);
  transfer->received = received;
  return transfer->status;
}

std::size_t Exchange::TakeBody(std::string_view data) {
  // The body of an error response goes to the reply even if there is a handler, so that an error
  // page doesn't end up in the download.
  const bool isError = ReadStatus() >= 300;
  if (!transfer->toHandler || isError) {
    if (!reply.body) reply.body = std::make_shared<std::string>();
    if (reply.body->size() + data.size() > kLargestBody) return 0;  // cancels the transfer
    reply.body->append(data);
  } else {
    const std::lock_guard lock(transfer->guard);
    // Checked before appending, so the buffer may exceed the limit by one piece. The library
    // passes the refused piece again after the pause. No news is needed here: the waiting data was
    // announced when it was appended.
    if (transfer->arrived.size() >= kRoom) {
      transfer->full = paused = true;
      return CURL_WRITEFUNC_PAUSE;
    }
    transfer->arrived.append(data);
  }
  if (transfer->toHandler) news.Add(transfer);
  return data.size();
}

void Exchange::GoOnIfThereIsRoom() {
  if (!paused) return;
  {
    const std::lock_guard lock(transfer->guard);
    if (transfer->full) return;
  }
  // Must be reset first: the next call may run TakeBody at once, which may pause again.
  paused = false;
  curl_easy_pause(easy.get(), CURLPAUSE_CONT);
}

void Exchange::Finish(CURLcode code) {
  reply.status = ReadStatus();
  if (code != CURLE_OK) {
    const bool isBadBody = code == CURLE_BAD_CONTENT_ENCODING || code == CURLE_WRITE_ERROR;
    reply.result = isBadBody ? HttpResult::DataError : HttpResult::ConnectionError;
    // The permission callback runs once a connection stands, so if it never ran, nothing was sent.
    reply.wasNeverSent = !wasSent;
    reply.error = *error ? error : curl_easy_strerror(code);
    if (code == CURLE_ABORTED_BY_CALLBACK) reply.error = "The server hung up without an answer.";
    if (code == CURLE_WRITE_ERROR) reply.error = "The reply is too long.";
    reply.body.reset();
  } else if (reply.status >= 300) {
    reply.result = HttpResult::ProtocolError;
    reply.error = statusLine;
  } else {
    reply.result = HttpResult::Success;
  }
  // A complete response has a body, if only an empty one, as for status 204. It stays null only
  // where a handler received it.
  if (code == CURLE_OK && !reply.body && !(transfer->toHandler && reply.result == HttpResult::Success))
    reply.body = std::make_shared<std::string>();
  {
    const std::lock_guard lock(transfer->guard);
    transfer->finished = std::move(reply);
  }
  // Comes after `finished` is set; otherwise the main thread could take the news and find no
  // reply.
  news.Add(transfer);
}

// The thread that runs all exchanges, started by the first one.
class TransferThread {
 public:
  static TransferThread& Instance() {
    static TransferThread instance;
    return instance;
  }

  // Initialise the libraries before this object is complete, so that they are cleaned up after the thread at the end of
  // the process.
  TransferThread() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
  }
  ~TransferThread() {
    stopping = true;
    Wake();
    // The thread must end before the cleanup, as it uses `multi`. It isn't joinable if no request
    // was ever started.
    if (thread.joinable()) thread.join();
    curl_multi_cleanup(multi);
  }

  void Start(std::shared_ptr<HttpTransfer> transfer) {
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    {
      const std::lock_guard lock(guard);
      orders.push_back(std::move(transfer));
    }
    // A wake-up that comes while the thread isn't polling ends its next poll at once, so the order
    // doesn't wait.
    curl_multi_wakeup(multi);
  }

  void Wake() {
    changed = true;
    if (thread.joinable()) curl_multi_wakeup(multi);
  }

  News news;

 private:
  void Run() {
    // Block SIGPIPE: a broken connection mustn't end the process.
    sigset_t all;
    sigfillset(&all);
    // Affects this thread only; signals to the process go to the others.
    pthread_sigmask(SIG_BLOCK, &all, nullptr);

    while (!stopping) {
      StartOrders();
      // The flag is cleared before looking, so a change that comes meanwhile is seen in the next
      // round.
      if (changed.exchange(false)) LookAtChanges();
      int count = 0;
      curl_multi_perform(multi, &count);
      while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Read what is needed from the message before End, which invalidates it.
        const auto code = message->data.result;
        const auto exchange = running.find(message->easy_handle);
        exchange->second->Finish(code);
        End(exchange);
      }
      curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
    while (!running.empty()) End(running.begin());
  }

  void StartOrders() {
    std::vector<std::shared_ptr<HttpTransfer>> started;
    {
      const std::lock_guard lock(guard);
      started.swap(orders);
    }
    for (auto& transfer : started) {
      // The library keeps the address of the exchange for its callbacks, so it lives on the heap,
      // where the map can't move it.
      auto exchange = std::make_unique<Exchange>(std::move(transfer), news);
      CURL* const handle = exchange->Handle();
      running.emplace(handle, std::move(exchange));
      curl_multi_add_handle(multi, handle);
    }
  }

  void LookAtChanges() {
    for (auto next = running.begin(); next != running.end();) {
      // Step on first, as End erases the element.
      const auto exchange = next++;
      if (exchange->second->Dropped())
        End(exchange);
      else
        exchange->second->GoOnIfThereIsRoom();
    }
  }

  using Running = std::unordered_map<CURL*, std::unique_ptr<Exchange>>;
  void End(Running::iterator exchange) {
    // The handle must leave `multi` before erasing the exchange cleans it up.
    curl_multi_remove_handle(multi, exchange->first);
    running.erase(exchange);
  }

  CURLM* multi = nullptr;
  Running running;  // used by the transfer thread only
  std::atomic<bool> stopping = false;
  std::atomic<bool> changed = false;
  std::mutex guard;
  std::vector<std::shared_ptr<HttpTransfer>> orders;  // protected by the mutex
  std::thread thread;
};

// Passes received data to the request's handler, which may abort or dispose the request.
void Deliver(HttpTransfer& transfer) {
  std::optional<HttpReply> finished;
  bool wasFull = false;
  transfer.delivering.clear();
  {
    const std::lock_guard lock(transfer.guard);
    // Swapping lets the transfer thread go on filling one string while the handler reads the
    // other, and reuses their memory.
    transfer.delivering.swap(transfer.arrived);
    finished = std::exchange(transfer.finished, std::nullopt);
    wasFull = std::exchange(transfer.full, false);
  }
  const auto isOver = [&] { return transfer.reply.result != HttpResult::InProgress; };
  // After Abort, whatever still arrives is discarded.
  if (isOver()) return;

  const bool isWhole = finished && finished->result == HttpResult::Success;
  // The local copy keeps the handler alive if it disposes the request during a call.
  if (const auto handler = transfer.handler; handler && (isWhole || !transfer.delivering.empty())) {
    try {
      if (!std::exchange(transfer.lengthTold, true) && transfer.length >= 0)
        handler->ReceiveContentLengthHeader(static_cast<uint64_t>(transfer.length));
      // Checked again before each call, since the one before may have aborted the request.
      if (!isOver() && !transfer.delivering.empty() && !handler->ReceiveData(transfer.delivering))
        throw Error("The download handler stopped the transfer.");
      if (!isOver() && isWhole) handler->CompleteContent();
    } catch (...) {
      // Replaces even a successful reply, for instance if CompleteContent throws.
      finished = HttpReply{HttpResult::DataError, transfer.status, Describe(std::current_exception())};
      transfer.dropped = true;
    }
  }
  // Set after the last handler call, so a request isn't done before its handler is. The result of
  // an Abort stays.
  if (finished && !isOver()) transfer.reply = std::move(*finished);
  if (wasFull || transfer.dropped) TransferThread::Instance().Wake();
}

}  // namespace

void HttpClient::Poll(std::chrono::milliseconds patience) {
  for (const auto& transfer : TransferThread::Instance().news.Take(patience)) Deliver(*transfer);
}

void HttpClient::Start(std::shared_ptr<HttpTransfer> transfer) {
  // Done before the transfer starts, so its news finds a way to the current loop, and at each
  // start, as the loop may have changed.
  if (FrameLoop::Exists()) TransferThread::Instance().news.PostBy(FrameLoop::Current().Poster());
  TransferThread::Instance().Start(std::move(transfer));
}

void HttpClient::Wake() { TransferThread::Instance().Wake(); }

}  // namespace engine
