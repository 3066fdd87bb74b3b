/*
 * Draws one random byte after another until a session id is full, and answers it as text.
 */
#include "practice/Token.h"

#include <random>

#include "net/session/SessionId.h"

std::string NewToken() {
    std::random_device source;
    std::string bytes;
    while (bytes.size() < QvNet::SessionId::kArrayLength) bytes += char(source());
    return QvNet::SessionId::ToString(bytes);
}
