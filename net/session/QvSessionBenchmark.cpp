/*
 * Times bursts of 100,000 framed moves over a loopback TCP connection, once read as raw bytes and
 * once taken through QvSession to a handler that decodes them. Sender builds the whole burst
 * beforehand and writes it from its own thread when Ask is called, so encoding stays out of both
 * timings. Both benchmarks first take in the session opening, then ask for one burst per iteration
 * and wait until it has arrived in full.
 */
#include <benchmark/benchmark.h>

#include <asio.hpp>
#include <thread>

#include "net/session/QvSession.h"
#include "net/transport/QvBuffer.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/message_type.h"
#include "protocol/message_world.h"

// Messages a second from a socket of this machine to a called handler, and what the bare socket gives.
namespace QvNet {
namespace {

using asio::ip::tcp;
using projectvosk_messages::NotiActorMove;

constexpr int kBurst = 100'000;

// Four zero bytes hold the place of the length word, which EndPacket fills in. It also leaves the
// buffer reading from position 0, so current() and size() cover the whole frame.
std::string Frame(const protocol::Message& payload, MessageType type) {
    auto envelope = VoskapiMessage::CreateFunMessage(payload, type);
    envelope->msgtype2 = int32_t(type);
    const std::string bytes = envelope->Encode();
    QvBuffer frame;
    frame.BeginWriting(false).Write(uint32_t(0));
    frame.Write(bytes.data(), int(bytes.size()));
    frame.EndPacket(false);
    return std::string(frame.current(), frame.current() + frame.size());
}

// Sends a burst of moves whenever it is asked to.
class Sender {
public:
    Sender() {
        NotiActorMove move;
        move.ActorOID = 123456789;
        for (auto* vector : {&move.CurrentPosition, &move.DirectionVector, &move.TargetPosition})
            vector->Ensure().x = 1.5f;
        const std::string frame = Frame(move, MessageType::noti_ActorMove);
        for (int i = 0; i < kBurst; ++i) burst += frame;
        thread = std::thread([this] {
            auto peer = acceptor.accept();
            qv::fun_message::FunMessageExtension opening;
            opening.session_open.Ensure();
            asio::write(peer, asio::buffer(Frame(opening, MessageType::extension)));
            for (;;) {
                // The flag is lowered before the burst is written, so an Ask made during the write
                // is kept for the next round.
                asked.wait(false);
                asked = false;
                if (ended) return;
                asio::write(peer, asio::buffer(burst));
            }
        });
    }
    ~Sender() {
        // Raised before Ask, so that the woken thread finds it set and returns. The other way
        // round it could send another burst and wait again, and join would never end.
        ended = true;
        Ask();
        thread.join();
    }
    void Ask() {
        asked = true;
        asked.notify_one();
    }

    tcp::endpoint Endpoint() const { return acceptor.local_endpoint(); }
    size_t BurstSize() const { return burst.size(); }

private:
    asio::io_context context;
    tcp::acceptor acceptor{context, {asio::ip::make_address("127.0.0.1"), 0}};
    std::string burst;
    std::atomic<bool> asked = false, ended = false;
    std::thread thread;
};

void BareSocket(benchmark::State& state) {
    Sender sender;
    asio::io_context context;
    tcp::socket socket(context);
    socket.connect(sender.Endpoint());
    std::vector<char> block(81920);
    socket.read_some(asio::buffer(block));  // the opening
    for (auto _ : state) {
        sender.Ask();
        // One read may bring any part of the burst, so the bytes are counted down until none are
        // left.
        for (size_t left = sender.BurstSize(); left > 0;) left -= socket.read_some(asio::buffer(block));
    }
    state.SetItemsProcessed(state.iterations() * kBurst);
}
// Wall time is used because part of the work runs on the sender's thread, outside this thread's
// CPU time.
BENCHMARK(BareSocket)->UseRealTime()->Unit(benchmark::kMillisecond);

struct Receiver : platform::Entity {
    int moves = 0;
    bool open = false;
};

void ToAHandler(benchmark::State& state) {
    Sender sender;
    Receiver receiver;
    QvSession session;
    session.Connect("127.0.0.1", sender.Endpoint().port(),
                    {&receiver,
                     [&](std::string_view, const Envelope& envelope) {
                         auto move = VoskapiMessage::GetMessage<NotiActorMove>(*envelope, MessageType::noti_ActorMove);
                         receiver.moves += move->ActorOID == 123456789;
                     }},
                    {&receiver, [&](SessionEventType event) { receiver.open = event == SessionEventType::kOpened; }});
    while (!receiver.open) session.Update();
    for (auto _ : state) {
        receiver.moves = 0;
        sender.Ask();
        while (receiver.moves < kBurst) session.Update();
    }
    state.SetItemsProcessed(state.iterations() * kBurst);
}
BENCHMARK(ToAHandler)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace QvNet
