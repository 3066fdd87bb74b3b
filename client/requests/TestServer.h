/*
 * Sits between the senders and the receiving side: outgoing envelopes are unpacked into `sent`,
 * and Send passes messages straight to RecvHandler as though they had arrived. Construct it before
 * a sender runs, and only one at a time, because the port reaches the object through the static
 * `self`.
 */
#pragma once
#include <vector>

#include "client/receive/RecvHandler.h"
#include "client/requests/MClient.h"
#include "client/requests/Ports.h"
#include "platform/base/TestBind.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/envelope.h"
#include "protocol/message_type.h"

// Stands in for the game server in a test: keeps what was sent, and answers when the test says so.
class TestServer : platform::TestBinds {
public:
    TestServer() {
        self = this;
        Answer(ports::SendToServer, [](Vud::MessageType type, const auto& envelope) {
            // A false result reports the message as not sent, and it isn't recorded.
            if (!self->isConnected) return false;
            self->sent.push_back({type, QvNet::VoskapiMessage::GetMessage(*envelope, type)});
            return true;
        });
    }
    ~TestServer() { MClient::ReStart(); }

    template <class Message>
    void Send(Message message = {}) {
        RecvHandler::OnMessage(Vud::MessageType(Message::messageType),
                               protocol::Shared<Message>(new Message(std::move(message))));
    }
    void Refuse(std::string_view request, projectvosk_enum::eServerErrorCode code) {
        projectvosk_messages::ResError error;
        error.PacketName = request;
        error.Code = code;
        Send(error);
    }
    template <class Message>
    Message& Last() {
        // The cast is unchecked: `sent` must not be empty, and Message must be the type last sent.
        return static_cast<Message&>(*sent.back().message);
    }

    struct Request {
        Vud::MessageType type;
        protocol::Shared<protocol::Message> message;
    };
    std::vector<Request> sent;
    bool isConnected = true;

private:
    static inline TestServer* self = nullptr;
};
