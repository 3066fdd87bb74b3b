/*
 * Moves the bytes of TCP links on one I/O thread, through Asio. Callers change a link's state and
 * queues under its lock and post the socket work, so its socket, cutter and outgoing batch are
 * used on that thread. Received bytes go from the read block through the cutter into a queue that
 * Receive empties, and sent frames go from Send's queue into a batch that Write hands to the
 * socket. A listener shares an Acceptor with the accept under way, which starts each new link and
 * queues it for Accept.
 */
#include "net/transport/TcpLink.h"

#include <asio.hpp>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

#include "net/transport/FrameCutter.h"
#include "platform/base/Log.h"

using asio::ip::tcp;
using platform::Log;

namespace QvNet {
namespace {

constexpr size_t kReceiveBlock = 81920;

// Runs all sockets. The context is never destroyed, since links may outlive the thread while the program ends.
class IoThread {
public:
    static asio::io_context& Context() {
        static IoThread thread;
        return thread.context;
    }

private:
    // The runner is declared last, so context and work exist before the thread uses them. The work
    // guard keeps run() from returning while no socket has anything to do.
    IoThread() : runner([this] { context.run(); }) {}
    ~IoThread() {
        // The work guard is still held here, so without the stop the join would wait forever.
        context.stop();
        runner.join();
    }

    asio::io_context& context = *new asio::io_context(1);
    asio::executor_work_guard<asio::io_context::executor_type> work{context.get_executor()};
    std::thread runner;
};

// Each pending handler holds the link through shared_from_this, so it must live in a shared_ptr.
// Letting go of the last outside pointer doesn't end a connection that is being read; Close does,
// by making the pending read fail.
class AsioLink final : public TcpLink, public std::enable_shared_from_this<AsioLink> {
public:
    explicit AsioLink(uint32_t maxPayload) : cutter(maxPayload) {}

    void Connect(std::string_view host, uint16_t port) {
        state = ConState::Connecting;
        resolver.async_resolve(host, std::to_string(port), [self = shared_from_this()](auto error, auto addresses) {
            if (error) return self->Fail(error);
            // A resolve that had already succeeded can't be cancelled any more. Without this check
            // a closed link would open its socket again.
            if (self->state != ConState::Connecting) return;
            asio::async_connect(self->socket, addresses, [self](auto error, auto) {
                if (error) return self->Fail(error);
                self->Start();
            });
        });
    }

    // On the I/O thread, once the socket is connected.
    void Start() {
        {
            // Test and change share the lock, so that a Close from another thread can't be
            // overwritten with Connected.
            std::lock_guard guard(lock);
            if (state == ConState::NotConnected) return;  // closed in the meantime
            state = ConState::Connected;
        }
        ApplyNoDelay();
        Read();
    }

    tcp::socket& Socket() { return socket; }
    // A new link is NotConnected, which Start takes for closed, so an accepted one has to pass
    // through Connecting.
    void MarkAccepted() { state = ConState::Connecting; }

    ConState State() const override { return state; }

    void Send(QvBufferRef frame) override {
        std::lock_guard guard(lock);
        // Checked under the lock, so nothing joins the queue after Close has emptied it. Frames
        // sent before the connection stands are dropped too.
        if (state != ConState::Connected) return;
        out.push_back(std::move(frame));
        // One chain of writes runs at a time and picks up this frame itself. A second chain could
        // mix the bytes of two batches.
        if (writing) return;
        writing = true;
        asio::post(context, [self = shared_from_this()] { self->Write(); });
    }

    QvBufferRef Receive() override {
        std::lock_guard guard(lock);
        if (in.empty()) return nullptr;
        QvBufferRef frames = std::move(in.front());
        in.pop_front();
        waitingBytes -= size_t(frames->size());
        // Reading stopped when the limit was reached, and this starts it again. Clearing isFull
        // under the lock makes sure that only one Read is posted, since two would share the same
        // block.
        if (isFull && waitingBytes < kMostWaiting) {
            isFull = false;
            asio::post(context, [self = shared_from_this()] { self->Read(); });
        }
        return frames;
    }

    size_t Waiting() override {
        std::lock_guard guard(lock);
        return in.size();
    }

    bool IsSendEmpty() override {
        std::lock_guard guard(lock);
        return out.empty() && !writing;
    }

    void SetNoDelay(bool to) override {
        noDelay = to;
        asio::post(context, [self = shared_from_this()] { self->ApplyNoDelay(); });
    }

    void Close() override {
        // Close swaps the queues out under the lock and recycles the frames after letting go of
        // it. Frames already in the outgoing batch aren't touched, as the socket may still be
        // reading them; the write's handler recycles those.
        std::deque<QvBufferRef> droppedIn, droppedOut;
        {
            std::lock_guard guard(lock);
            if (state == ConState::NotConnected) return;
            state = ConState::NotConnected;
            droppedIn.swap(in);
            droppedOut.swap(out);
        }
        for (auto* dropped : {&droppedIn, &droppedOut})
            for (QvBufferRef& frame : *dropped) frame->Recycle(false);
        asio::post(context, [self = shared_from_this()] {
            asio::error_code ignored;
            self->resolver.cancel();
            self->socket.shutdown(tcp::socket::shutdown_both, ignored);
            self->socket.close(ignored);
        });
    }

private:
    void Fail(const asio::error_code& error) {
        if (state == ConState::NotConnected) return;  // it was closed, so what was under way had to fail
        // End of file is the other end closing in the ordinary way, so it isn't logged.
        if (error != asio::error::eof) Log::Error("Network", "{}", error.message());
        Close();
    }

    // Does nothing before the socket is open. The wish stays in noDelay, and Start applies it once
    // connected.
    void ApplyNoDelay() {
        asio::error_code ignored;
        if (socket.is_open()) socket.set_option(tcp::no_delay(noDelay), ignored);
    }

    void Read() {
        socket.async_read_some(asio::buffer(block.get(), kReceiveBlock),
                               [self = shared_from_this()](auto error, size_t count) {
                                   if (error) return self->Fail(error);
                                   if (self->Received(int(count))) self->Read();
                               });
    }

    // Tells whether to read on. It is false after a broken frame, after a Close, or when too much
    // waits.
    bool Received(int count) {
        std::string broken;
        QvBufferRef frames = cutter.Add(block.get(), count, broken);
        if (!broken.empty()) {
            Log::Error("Network", "connection closed: {}", broken);
            // Close takes the lock itself, so it has to come before the guard below.
            Close();
            return false;
        }
        std::lock_guard guard(lock);
        if (state != ConState::Connected) return false;
        // The block completed no frame, so more bytes are needed.
        if (!frames) return true;
        waitingBytes += size_t(frames->size());
        in.push_back(std::move(frames));
        // With kMostWaiting at 33,554,432 bytes, the block that reaches it is still queued, but no
        // further read starts until Receive brings the sum below it. Meanwhile TCP itself slows
        // the sender.
        isFull = waitingBytes >= kMostWaiting;
        return !isFull;
    }

    // Everything that waits goes out in one call; what is sent meanwhile follows after it.
    void Write() {
        {
            std::lock_guard guard(lock);
            if (out.empty()) {
                // Cleared under the same lock that Send takes, so a frame is either seen here or
                // starts a new chain.
                writing = false;
                return;
            }
            for (QvBufferRef& frame : out) sending.push_back(std::move(frame));
            out.clear();
        }
        std::vector<asio::const_buffer> bytes;
        bytes.reserve(sending.size());
        // Asio copies this list of buffers but not the bytes they point to, so the batch must keep
        // its frames until the handler runs.
        for (QvBufferRef& frame : sending) bytes.emplace_back(frame->current(), size_t(frame->size()));
        asio::async_write(socket, bytes, [self = shared_from_this()](auto error, size_t) {
            for (QvBufferRef& frame : self->sending) frame->Recycle(false);
            self->sending.clear();
            if (error) return self->Fail(error);
            self->Write();
        });
    }

    asio::io_context& context = IoThread::Context();
    // Atomic, so State can read it without the lock.
    std::atomic<ConState> state = ConState::NotConnected;
    std::atomic<bool> noDelay = true;

    std::mutex lock;  // held for moments, never while calling out
    std::deque<QvBufferRef> in, out;
    size_t waitingBytes = 0;  // in `in`
    bool isFull = false;      // and nobody reads
    bool writing = false;

    // Only the I/O thread's.
    tcp::resolver resolver{context};
    tcp::socket socket{context};
    std::unique_ptr<uint8_t[]> block{new uint8_t[kReceiveBlock]};
    FrameCutter cutter;
    std::vector<QvBufferRef> sending;
};

// What the listener and the accept under way share.
struct Acceptor : std::enable_shared_from_this<Acceptor> {
    explicit Acceptor(uint32_t maxPayload) : maxPayload(maxPayload) {}
    ~Acceptor() {
        // A link with a read under way keeps itself alive, so dropping the pointer alone would
        // leave the connection open.
        for (auto& link : accepted) link->Close();  // nobody took them
    }

    // One accept is under way at a time, and its handler starts the next. The link is made
    // beforehand because the accept fills its socket.
    void Next() {
        auto link = std::make_shared<AsioLink>(maxPayload);
        acceptor.async_accept(link->Socket(), [self = shared_from_this(), link](auto error) {
            if (error == asio::error::operation_aborted || !self->acceptor.is_open()) return;
            if (error) {
                Log::Error("Network", "{}", error.message());
                // Without a pause, an error that persists would repeat at once and keep the I/O
                // thread busy. If the listener goes away meanwhile, the next accept fails on the
                // closed acceptor and the chain ends.
                self->pause.expires_after(std::chrono::milliseconds(100));  // too many open files, most likely
                return self->pause.async_wait([self](auto) { self->Next(); });
            }
            link->MarkAccepted();
            link->Start();
            {
                std::lock_guard guard(self->lock);
                self->accepted.push_back(link);
            }
            self->Next();
        });
    }

    const uint32_t maxPayload;
    tcp::acceptor acceptor{IoThread::Context()};
    asio::steady_timer pause{IoThread::Context()};
    std::mutex lock;
    std::deque<std::shared_ptr<TcpLink>> accepted;
};

class AsioListener final : public TcpListener {
public:
    // Asks the bound socket for its port, so that opening port 0 reports the one really taken.
    explicit AsioListener(std::shared_ptr<Acceptor> of)
        : shared(std::move(of)), port(shared->acceptor.local_endpoint().port()) {}
    ~AsioListener() override {
        // The close is posted because the I/O thread uses the acceptor. The copied pointer keeps
        // it alive until then, and the accept that is cut off ends the chain.
        asio::post(IoThread::Context(), [shared = shared] {
            asio::error_code ignored;
            shared->acceptor.close(ignored);
        });
    }

    uint16_t Port() const override { return port; }

    std::shared_ptr<TcpLink> Accept() override {
        std::lock_guard guard(shared->lock);
        if (shared->accepted.empty()) return nullptr;
        auto link = std::move(shared->accepted.front());
        shared->accepted.pop_front();
        return link;
    }

private:
    std::shared_ptr<Acceptor> shared;
    uint16_t port;
};

}  // namespace

std::shared_ptr<TcpLink> TcpLink::Connect(std::string_view host, uint16_t port, uint32_t maxPayload) {
    auto link = std::make_shared<AsioLink>(maxPayload);
    link->Connect(host, port);
    return link;
}

std::unique_ptr<TcpListener> TcpListener::Open(std::string_view address, uint16_t port, uint32_t maxPayload) {
    // An address that can't be parsed throws here just as a port in use does, and both end in the
    // log and null.
    try {
        auto shared = std::make_shared<Acceptor>(maxPayload);
        const tcp::endpoint endpoint(asio::ip::make_address(address), port);
        shared->acceptor.open(endpoint.protocol());
        shared->acceptor.set_option(tcp::acceptor::reuse_address(true));
        shared->acceptor.bind(endpoint);
        shared->acceptor.listen();
        asio::post(IoThread::Context(), [shared] { shared->Next(); });
        return std::make_unique<AsioListener>(shared);
    } catch (const std::system_error& error) {
        Log::Error("Network", "can't listen on {} port {}: {}", address, port, error.what());
        return nullptr;
    }
}

// Must not be called on the I/O thread, which would wait for itself.
void AwaitIo() {
    // The second turn comes after the sockets were looked at.
    std::promise<void> done;
    asio::post(IoThread::Context(), [&done] { asio::post(IoThread::Context(), [&done] { done.set_value(); }); });
    done.get_future().wait();
}

}  // namespace QvNet
